#include "battle/units/BaseSprite.h"
#include "tests/journeys/Journey.h"
#include "ui/UIObjectManger.h"

// A new player who does what the guide says.
class Guide : public Journey {
protected:
    Guide() {
        isLed = true;
        closeNotices();
    }
    static int step() { return NewHandManger::sharedNewHandManger()->m_tid; }

    // Taps through what is said and presses where the hand points, until the guide has come to that step.
    void follow(int upTo, float seconds = 200) {
        std::string said;
        for (float time = 0; time < seconds && step() < upTo; time += 0.2f) {
            player->wait(0.2f);
            if (engine::Widget* const text = player->sees("text_story"); text && player->sees("Image_8")) {
                if (text->text() != said) picture("guide/" + std::to_string(step()));
                said = text->text();
                player->touch({360, 900});
                player->lift();
            } else if (engine::Widget* const hole = player->sees("pm")) {
                picture("guide/" + std::to_string(step()));
                player->touch(hole->worldBox().centre());
                player->lift();
            } else if (const auto* war = engine::as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer)) {
                if (war->paused && step() == 8714) {  // a drag is shown
                    player->wait(0.9f);
                    picture("guide/drag");
                    player->touch(war->getOurHeroVectorNoSpace().front()->position);
                    player->drag(war->getEnemyHeroVectorNoSpace().back()->position - engine::Point{0, 80});
                } else player->touch({360, 400});  // the introduction
                player->lift();
            }
        }
        if (step() < upTo) picture("guide/stuck");
        ASSERT_GE(step(), upTo);
    }
};

TEST_F(Guide, LeadsThroughTheFirstBattleToTheTavern) {
    enterGame();
    follow(8728);
}
