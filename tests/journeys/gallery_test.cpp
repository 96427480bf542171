// Every screen, dialog, toast and overlay once, over the main city of a new player, on narrow, usual and wide displays. Run it
// with PICTURES=folder and look at them; with ONLY=name the screen of that name alone.
#include "app/UtilForText.h"
#include "battle/scene/UIGamePause.h"
#include "scenes/login/UIGongGao.h"
#include "scenes/login/UIServerSelect.h"
#include "scenes/maincity/UICityLeveUp.h"
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/hero/UIxiangqing.h"
#include "screens/hero/UIyingxiongpu.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/hero/UIHeroAscendingOK.h"
#include "screens/hero/UIHeroDetails.h"
#include "screens/hero/UIHeroStarUpOK.h"
#include "screens/hero/UIHeroStarUpOK2.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "screens/items/UIItemCompose.h"
#include "screens/items/UIListSell.h"
#include "screens/items/UIWarehouse.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/items/UIWarehouseC06.h"
#include "screens/lineup/UiCamp.h"
#include "screens/lineup/UiHeroSet.h"
#include "screens/pve/UICopyLose.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "screens/social/UITask.h"
#include "screens/social/UITask2.h"
#include "screens/social/UITaskReward.h"
#include "screens/shop/UIMarket01.h"
#include "screens/shop/UIMarketOK.h"
#include "screens/shop/UIMarketRefresh.h"
#include "screens/shop/UISellitems.h"
#include "screens/shop/UITavernShowHero.h"
#include "tests/journeys/Journey.h"
#include "ui/Shorthand.h"
#include "ui/UIBreadGuide.h"
#include "ui/UIIgnoreNewHand.h"
#include "ui/UIJiaZaiEmpty.h"
#include "ui/UIMaskLayer.h"
#include "ui/UIPrompt.h"
#include "ui/UIShowMsg.h"
#include "ui/UITips.h"
#include "ui/UITouchMoveLayer.h"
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
    {"equipment", [] { return UIHeroEquipIntensify::create(1002, 0, 1); }},
    {"hero_skills", [] { return UIHeroSkill::create(1002); }},
    {"hero_property", [] { return UIHeroProperty::create(1002); }},
    {"hero_card", [] { return UIxiangqing::create(1017); }},
    {"hero_card_catalogue", [] { return UIxiangqing::create(1020, true); }},
    {"hero_catalogue", [] { return UIyingxiongpu::create(); }},
    {"hero_details", [] { return UIHeroDetails::create(1002); }},
    {"hero_new_star", [] {
        account().getHeroDataWithStringID(1002).m_star = 2;
        return UIHeroStarUpOK::create(1002);
    }},
    {"hero_new_quality", [] {
        account().getHeroDataWithStringID(1002).m_quality = 3;
        return UIHeroStarUpOK2::create(1002, 150);
    }},
    {"equipment_advanced", [] { return UIHeroAscendingOK::create(300001, 300101); }},
    {"defeat", [] { return UICopyLose::create(1); }},
    {"market", [] { return UIMarket01::create(); }},
    {"market_buy", [] { return UIMarketOK::create(); }},
    {"market_sell", [] { return UISellitems::create(); }},
    {"new_hero", [] { return UITavernShowHero::create(102001, false); }},
    {"pause", [] { return UIGamePause::createFromManger(nullptr); }},
    {"level_up", [] { return UICityLeveUp::create(1, 55); }},
    {"lesson", [] { return UIduihuazuo::create(8773, NewHandManger::DialogCallback([](int) {})); }},
    {"story_right", [] { return UIduihuazuo::createStoryDialog(9002, NewHandManger::DialogCallback([](int) {})); }},
    {"tasks", [] { return UITask::create(); }},
    {"daily_tasks", [] { return UITask2::create(); }},
    {"reward_task", [] { return UITaskReward::create(15103); }},
    {"reward_items", [] { return UITaskReward::create(std::string("100101,3;100109,50;100110,12000;104011,2")); }},
    {"bread_guide", [] { return UIBreadGuide::create(); }},
    {"skip_guide", [] { return UIIgnoreNewHand::create(); }},
    {"drag_hint", [] { return UITouchMoveLayer::create({200, 300}, {500, 800}, [](Point, TouchPhase) {}); }},
    {"mask", [] { return UIMaskLayer::createWithRect({260, 600, 200, 90}, NewHandManger::TouchCallback([](Widget*, TouchPhase) {}), false); }},
    {"tips", [] { return UITips::create(UtilForText::createRichTextWithText({{"释放囚犯？", 35}})); }},
    {"hall", [] { return UiHeroSet::create(); }},
    {"bag", [] { return UIWarehouse::create(); }},
    {"bag_combine", [] { return UIItemCompose::create(103001); }},
    {"bag_sell", [] { return UIListSell::create(account().getOwnerItemsVector()); }},
    {"bag_sell_one", [] { return UIWarehouseC06::create(100101, 3); }},
    {"item_potion", [] { return UIWarehouseC01::create(100101); }},
    {"item_chip", [] { return UIWarehouseC01::create(101002); }},
    {"item_fragment", [] { return UIWarehouseC01::create(103001); }},
    {"item_piece", [] { return UIWarehouseC01::create(300401); }},
    {"item_ore", [] { return UIWarehouseC01::create(104011); }},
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
