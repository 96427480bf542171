// What is said in battles: the conversations of a stage, and the lines of whoever leads the battle.
#include "app/QvCommon.h"
#include "battle/scene/WarScript.h"
#include "ui/NewHandManger.h"

static NewHandManger& guide() { return *NewHandManger::sharedNewHandManger(); }

// One line after the other, while the battle stands still.
void WarScenceLayer::gotoNextStoryDialog(int id) {
    storyStopGame();
    if (id > guide().m_storyLastId) {
        log("story id %d is out of range", id);
        return storyPlayGame();
    }
    guide().gotoNewStoryStep(id, {this, [this, id](int shown) {
        log("dialogUI show = %d", shown);
        gotoNextStoryDialog(id + 1);
    }});
}

void WarScenceLayer::spriteSkillPlayEnd(int index) { m_script->onCast(index); }

void WarScript::say(int first, int last, Call<void()> then) {
    if (!guide().m_isNewHand) return then();  // nothing would be shown
    m_war->storyStopGame();
    guide().gotoNewHandStep(first, {this, [this, first, last, then](int shown) {
        log("dialogUI show = %d", shown);
        if (first < last) say(first + 1, last, then);
        else then();
    }});
}
void WarScript::record(int step) {
    guide().gotoNewHandStepWithNull(step);
    m_war->storyPlayGame();
}
