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

    void tap(engine::Point place) {
        player->touch(place);
        player->lift();
    }
    // What nobody points at: the introduction, skills that are ready, the way back.
    void fight(const WarScenceLayer& war) {
        if (war.paused && step() == 8714) {  // a drag is shown
            player->wait(0.9f);
            picture("guide/drag");
            player->touch(war.getOurHeroVectorNoSpace().front()->position);
            player->drag(war.getEnemyHeroVectorNoSpace().back()->position - engine::Point{0, 80});
            return player->lift();
        }
        if (engine::Widget* const back = player->sees("button2")) return tap(back->worldBox().centre());
        for (BaseSprite* hero : war.getOurHeroVectorNoSpace())
            if (hero->m_skillButton->touchable) return tap(hero->m_skillButton->worldBox().centre());
        tap({360, 400});
    }

    // Taps through what is said and presses where the hand points, until the guide has come to that step.
    void follow(int upTo, float seconds = 200) {
        std::string said;
        int idle = 0;
        for (float time = 0; time < seconds && step() < upTo; time += 0.2f) {
            player->wait(0.2f);
            ++idle;
            if (engine::Widget* const text = player->sees("text_story"); text && player->sees("Image_8")) {
                if (text->text() != said) picture("guide/" + std::to_string(step()));
                said = text->text();
                tap({360, 900});
            } else if (engine::Widget* const hole = player->sees("pm")) {
                picture("guide/" + std::to_string(step()));
                tap(hole->worldBox().centre());
            } else if (const auto* war = engine::as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer)) {
                fight(*war);
            } else {
                if (idle > 10 && player->sees("Button_57")) player->press("Button_57");  // between two lessons: the next stage
                continue;
            }
            idle = 0;
        }
        if (step() < upTo) picture("guide/stuck");
        ASSERT_GE(step(), upTo);
    }
};

TEST_F(Guide, LeadsThroughTheFirstChapter) {
    enterGame();
    follow(8866, 3000);
}
