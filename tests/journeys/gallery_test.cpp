// Every screen, dialog, toast and overlay once, over the main city of a new player, on narrow, usual and wide displays. Run it
// with PICTURES=folder and look at them; with ONLY=name the screen of that name alone.
#include "battle/scene/UIGamePause.h"
#include "scenes/login/UIGongGao.h"
#include "scenes/login/UIServerSelect.h"
#include "scenes/maincity/UICityLeveUp.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UICopyLose.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "tests/journeys/Journey.h"
#include "ui/Shorthand.h"
#include "ui/UIJiaZaiEmpty.h"
#include "ui/UIMaskLayer.h"
#include "ui/UIPrompt.h"
#include "ui/UIShowMsg.h"
#include "ui/UIduihuazuo.h"
#include "ui/UIerroMsg.h"
#include "ui/UIlianjieshibai.h"
#include "engine/stage.h"

namespace {

struct Shown {
    const char* name;
    std::function<BaseUILayer*()> create;
};
const Shown shown[] = {
    {"toast", [] { return UIShowMsg::showMsg(words(10030), 5); }},
    {"toast_long", [] { return UIShowMsg::showMsg(words(10103) + words(10108) + words(10072), 5); }},
    {"waiting", [] { return UIJiaZaiEmpty::create(); }},
    {"connection_lost", [] { return UIlianjieshibai::create(0); }},
    {"error", [] { return UIerroMsg::create(11002); }},
    {"prompt_energy", [] { return UIPrompt::create_energy(); }},
    {"prompt_mop_up", [] { return UIPrompt::create_mop_up(); }},
    {"prompt_coin", [] { return UIPrompt::create_coin(); }},
    {"prompt_tower_reset", [] { return UIPrompt::create_tower_reset(0); }},
    {"prompt_diamond", [] { return UIPrompt::create_diamond(); }},
    {"prompt_energy_max", [] { return UIPrompt::create_energy_max(); }},
    {"prompt_fight", [] { return UIPrompt::create_fight(); }},
    {"prompt_smelt_coin", [] { return UIPrompt::create_smelt_coin(); }},
    {"prompt_devil_reset", [] { return UIPrompt::create_devil_reset(0); }},
    {"prompt_arena_reset", [] { return UIPrompt::create_arena_reset(0); }},
    {"prompt_throne_reset", [] { return UIPrompt::create_throne_reset(1); }},
    {"prompt_boss_reset", [] { return UIPrompt::create_boss_reset(1); }},
    {"prompt_hunting_reset", [] { return UIPrompt::create_hunting_reset(1); }},
    {"prompt_delete_friend", [] { return UIPrompt::create_delete_friend("1"); }},
    {"prompt_tavern_buy", [] { return UIPrompt::create_tavern_buy({}, 1, 900); }},
    {"prompt_mop_up_count", [] { return UIPrompt::create_mop_up_count(9); }},
    {"notice", [] { return UIGongGao::create(); }},
    {"servers", [] { return UIServerSelect::create(); }},
    {"world_map", [] { return UIshijieditu1::create(-1); }},
    {"stages", [] { return UICopyMain::createFromManger(dataOf({"1", "1", "0", "rw06"})); }},
    {"line_up", [] { return UiCamp::createFromManger(dataOf("rw00")); }},
    {"defeat", [] { return UICopyLose::create(1); }},
    {"pause", [] { return UIGamePause::createFromManger(nullptr); }},
    {"level_up", [] { return UICityLeveUp::create(1, 55); }},
    {"lesson", [] { return UIduihuazuo::create(8773, NewHandManger::DialogCallback([](int) {})); }},
    {"story_right", [] { return UIduihuazuo::createStoryDialog(9002, NewHandManger::DialogCallback([](int) {})); }},
    {"mask", [] { return UIMaskLayer::createWithRect({260, 600, 200, 90}, NewHandManger::TouchCallback([](Widget*, TouchPhase) {}), false); }},
};

class Gallery : public Journey, public testing::WithParamInterface<int> {
protected:
    Gallery() {
        end();
        window = {float(GetParam()), 1280};
        start();
    }
};

TEST_P(Gallery, EveryScreenOpensAndGoes) {
    closeNotices();
    enterGame();
    player->touch({360, 560});
    player->drag({360, 1200});
    player->lift();
    player->wait(1);
    picture("gallery/city_" + std::to_string(GetParam()));
    for (const Shown& one : shown) {
        if (const char* only = std::getenv("ONLY"); only && !std::string_view(one.name).starts_with(only)) continue;
        SCOPED_TRACE(one.name);
        const int before = engine::Player::livingNodes();
        {
            const Hold<BaseUILayer> screen = one.create();
            ASSERT_TRUE(screen);
            Stage::add(screen, 3000);
            player->wait(1);
            picture("gallery/" + std::string(one.name) + "_" + std::to_string(GetParam()));
            screen->close();
        }
        player->wait(0.1f);
        EXPECT_LE(engine::Player::livingNodes(), before + 1) << "something is left alive";
    }
}
INSTANTIATE_TEST_SUITE_P(Widths, Gallery, testing::Values(576, 720, 800));

}  // namespace
