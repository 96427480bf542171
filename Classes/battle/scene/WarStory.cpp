#include "battle/scene/WarScenceLayer.h"

#include "app/notYet.h"
#include "ui/NewHandManger.h"

// The lines of a conversation one after the other, while the battle stands still.
void WarScenceLayer::gotoNextStoryDialog(int id) {
    storyStopGame();
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    if (id > guide.m_storyLastId) {
        engine::log("story id %d is out of range", id);
        return storyPlayGame();
    }
    guide.gotoNewStoryStep(id, {this, [this, id](int shown) {
        engine::log("dialogUI show = %d", shown);
        gotoNextStoryDialog(id + 1);
    }});
}

void WarScenceLayer::spriteSkillPlayEnd(int) { notYet("the script of the tutorial battle"); }
