// What the game says when something is missing, as the player runs into it. Before you write or change such words, run this with
// PICTURES=folder, and with WIDTH=576 as well, and read them where they stand.
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"

class Refusals : public Journey {
protected:
    Refusals() {
        closeNotices();
        enterGame();
        for (const char* line : {"level 20", "won 400112"}) tell(line);
        enterAgain();
    }
    static void useUp(int stage, int resets) {
        account().updateCopyCountWithId(stage, 10);
        account().updateCopyResetWithId(stage, resets);
    }
    static void setHero(int level, int quality) {
        account().getHeroDataWithStringID(1002).m_level = level;
        account().getHeroDataWithStringID(1002).m_quality = quality;
    }
};

TEST_F(Refusals, EachIsTold) {
    const Place stages{"UICopyMain", {"1", "1", "400101"}}, copies{"UICopyMain", {"11", "406901", "1"}};
    const Place hero{"UIHeroDetails", {"1002"}};
    const struct {
        const char* name;
        std::function<void()> begin;  // what was used up stays so
        Place place;
        std::vector<const char*> presses;
    } cases[] = {
        {"ticket", [] { account().getItemDataWithIntID(100107).m_count = 0; }, stages, {"Button_56"}},
        {"tries", [] { useUp(400101, 0); }, stages, {"Button_57"}},
        {"resets", [] { useUp(406901, 1); }, copies, {"Button_57", "button2"}},
        {"energy_free", [] { account().m_energy = 0; }, stages, {"Button_57"}},
        {"energy", [] { account().m_buyEnergyCount = 2; }, stages, {"Button_57"}},
        {"hero_level", [] { setHero(1, 0); }, hero, {"Button_sj"}},
        {"hero_materials", [] { setHero(20, 3); }, hero, {"Button_sj"}},
        {"gold", [] { account().m_gold = 0; }, hero, {"Button_sj"}},
        {"diamonds", [] { account().m_diamond = 0; }, {"Button_40"}, {"Button_gms_0_1"}},
        {"gift_code", [] {}, {"UIUserDetails"}, {"Button_dhm", "Button_qd"}},  // by the server
        {"level", [] { account().m_level = 1; }, {"Button_38"}, {}}};
    for (const auto& [name, begin, place, presses] : cases) {
        SCOPED_TRACE(name);
        begin();
        open(place);
        for (const char* button : presses) press(button);
        player->wait(0.5f);
        EXPECT_TRUE(player->sees("text_top") || player->sees("Label_txt") || player->sees("btn_ok"));
        picture(formatted("gallery/refusal_%s_%d", name, int(window.width)));
        NewHandManger::closeAllSenceUI();
        player->wait(3);  // until a toast is gone
    }
}
