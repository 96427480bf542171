// Every screen, dialog, toast and overlay once, over the main city of a new player, on narrow, usual and wide displays. Run it
// with PICTURES=folder and look at them; with ONLY=name the screen of that name alone. Fights are in fights_test.cpp.
#include "app/ObserverManger.h"
#include "app/UtilForText.h"
#include "battle/scene/UICopyLose.h"
#include "battle/scene/UIGamePause.h"
#include "battle/scene/UIShijieBossResult.h"
#include "engine/stage.h"
#include "scenes/login/UIGongGao.h"
#include "scenes/login/UILv2Interface01.h"
#include "scenes/login/UIServerSelect.h"
#include "scenes/login/UIZhuCe.h"
#include "scenes/maincity/UICityLeveUp.h"
#include "scenes/maincity/UILv2Cope.h"
#include "scenes/maincity/UItouxiangxuanze.h"
#include "scenes/maincity/UIUserDetails.h"
#include "scenes/maincity/UIUserDetails2.h"
#include "screens/dialogs/UIerroMsg.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/hero/UIHeroAscendingOK.h"
#include "screens/hero/UIHeroAscendingOK1.h"
#include "screens/hero/UIHeroDetails.h"
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/hero/UIHeroStarUpOK.h"
#include "screens/hero/UIHeroStarUpOK2.h"
#include "screens/hero/UIxiangqing.h"
#include "screens/hero/UIyingxiongpu.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "screens/items/UIItemCompose.h"
#include "screens/items/UIListSell.h"
#include "screens/items/UIWarehouse.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/items/UIWarehouseC06.h"
#include "screens/lineup/UiCamp.h"
#include "screens/lineup/UiHeroSet.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UICopyPrompt.h"
#include "screens/pve/UIDevilExchange.h"
#include "screens/pve/UIDevilTower.h"
#include "screens/pve/UIMopUpResults.h"
#include "screens/pve/UIShijieBoss.h"
#include "screens/pve/UIshijieditu1.h"
#include "screens/pve/UIshouliedadian1.h"
#include "screens/pve/UIThrone.h"
#include "screens/pve/UIThroneHeroSelect.h"
#include "screens/pve/UIThroneIncome.h"
#include "screens/pvp/UIChallengeRecord.h"
#include "screens/pvp/UICompetitive.h"
#include "screens/pvp/UICompExchange.h"
#include "screens/pvp/UICompRanking.h"
#include "screens/pvp/UILineupTps.h"
#include "screens/pvp/UIPrison.h"
#include "screens/pvp/UIPrisonRecord.h"
#include "screens/pvp/UIRankingReward.h"
#include "screens/pvp/UItiaozhanqueren.h"
#include "screens/shop/UIGemForGold.h"
#include "screens/shop/UIMarket01.h"
#include "screens/shop/UIMarketBuy.h"
#include "screens/shop/UIMarketOK.h"
#include "screens/shop/UIRecharge.h"
#include "screens/shop/UISellitems.h"
#include "screens/shop/UITavernBuyTen.h"
#include "screens/shop/UITavernShowHero.h"
#include "screens/shop/UIVIPPanle.h"
#include "screens/social/UIActivity.h"
#include "screens/social/UIChatscreen.h"
#include "screens/social/UIChatscreen02.h"
#include "screens/social/UIGongHuiCreate.h"
#include "screens/social/UIGoodfriend.h"
#include "screens/social/UIMailBox.h"
#include "screens/social/UIRegister.h"
#include "screens/social/UIRegisterOK.h"
#include "screens/social/UITask.h"
#include "screens/social/UITask2.h"
#include "screens/social/UITaskReward.h"
#include "spare/UILv2Interface02.h"
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"
#include "tests/journeys/Rivals.h"
#include "ui/UIBreadGuide.h"
#include "ui/UIduihuazuo.h"
#include "ui/UIIgnoreNewHand.h"
#include "ui/UIJiaZaiEmpty.h"
#include "ui/UIlianjieshibai.h"
#include "ui/UIMaskLayer.h"
#include "ui/UIShowMsg.h"
#include "ui/UITips.h"
#include "ui/UITouchMoveLayer.h"

namespace {

// The name serves for ONLY, for the picture's file and for the trace of a failure, so it has to be
// unique and fit for a file name. The function is called when the entry's turn comes, not when the
// table is built, so it may prepare the account just before its screen opens.
struct Shown {
    const char* name;
    std::function<BaseUILayer*()> create;
};
// The entries run from top to bottom on one account, and nothing puts back what an entry changed:
// the star set for hero_new_star is still there for hero_new_quality. With ONLY the earlier
// entries do not run, so an entry has to prepare what it needs by itself, as those do that call
// meetRivals() again.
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
    {"account", [] { return UIZhuCe::create(); }},
    {"new_role", [] { return UILv2Interface01::create(); }},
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
        // Written straight into the account's record of the hero, with no request to the server,
        // and before the screen is made, so that it can find the new star from its first moment.
        account().getHeroDataWithStringID(1002).m_star = 2;
        return UIHeroStarUpOK::create(1002);
    }},
    {"hero_new_quality", [] {
        // The same way as for the star: the record is changed first, then the screen is made for
        // the same hero.
        account().getHeroDataWithStringID(1002).m_quality = 3;
        return UIHeroStarUpOK2::create(1002, 150);
    }},
    {"equipment_advanced", [] { return UIHeroAscendingOK::create(300001, 300101); }},
    {"hero_advanced", [] { return UIHeroAscendingOK1::create(); }},
    {"sweep", [] {
         // The braces at the end leave the list of results empty; the loop below fills it before
         // the screen is made.
         account().m_mopUp = {2400, 0, 24, 0, 0, 0, 0, {}};
         // Six different items, each with its id in both of the first two fields.
         for (int id : {100101, 104001, 101002, 300001, 100107, 104011}) account().m_mopUp.m_resultItems.push_back({id, id, 3, 0, 0});
         auto* const results = UIMopUpResults::create(UIMopUpResults::Stage, 1);
         return results;
     }},
    {"tower", [] {
         // Both levels get 18 in one go, so the previous one does not differ from the present one.
         account().m_level = account().m_prevLevel = 18;
         account().setTowerData({405603, 405602, 0, 0});
         return UIDevilTower::create();
     }},
    {"exchange", [] { return UIDevilExchange::create(); }},
    {"campaign_prompt", [] { return UICopyPrompt::create(); }},
    {"world_boss", [] { return UIShijieBoss::create(); }},
    {"boss_result", [] {
         // The boss and the result are both in place before the screen is made; the result screen
         // takes only the number 9000 as an argument.
         account().m_worldBoss = {8, 12000, 1, 0, 409001, 0};
         account().m_bossResult = {"1", "赵子龙", 14, 0, 7, 900};
         return UIShijieBossResult::create(9000);
     }},
    {"special_copies", [] { return UIshouliedadian1::create(); }},
    {"throne", [] {
         // The honour is set before the screen is made, the seats only afterwards.
         account().m_throneHonor = 10300;
         UIThrone* const throne = UIThrone::create();
         // The screen exists already when the five seats are filled, so the loop below raises the
         // two events by hand, without data, for whoever listens. Raised before create, they could
         // not reach this screen.
         account().setThronePlayerData({{"", "", 1001, 3, 2100}, {"1", "赵子龙", 1002, 0, 1800}, {"2", "钱天云", 1006, 0, 1200}, {}, {}});
         for (const char* seats : {"updateThroneHeader", "updateThroneTeam"})
             ObserverManger::shareObserverManger()->callBackEvent(seats, nullptr);
         return throne;
     }},
    {"throne_leader", [] { return UIThroneHeroSelect::create(0); }},
    {"throne_hire", [] {
         // In each team the ids and the numbers after them are parallel lists and must be equally
         // long: 1001 goes with 900, 1005 with 4100. The three teams have five heroes, two and
         // one, so the picture shows full and short rows.
         account().m_friendTeams = {{"1", "赵子龙", {1001, 1002, 1003, 1004, 1005}, {900, 1800, 2100, 700, 4100}, 0},
                                    {"2", "钱天云", {1006, 1008}, {1200, 1300}, 0}, {"3", "孙小风", {1009}, {800}, 0}};
         // The second of the five seats holds the hero 1002 of friend "1", with the same 1800 as
         // in the team above; the other seats are left at their defaults.
         account().setThronePlayerData({{}, {"1", "赵子龙", 1002, 0, 1800}, {}, {}, {}});
         return UIThroneHeroSelect::create(2);
     }},
    {"throne_income", [] {
         // Two rows with different names and amounts, put into the account before create, which
         // takes no arguments.
         account().m_throneIncome = {{"1", "赵子龙", 14, 0, 0, 1001, 2500, 0}, {"2", "钱天云", 22, 0, 0, 1001, 900, 0}};
         return UIThroneIncome::create();
     }},
    {"defeat", [] { return UICopyLose::create(1); }},
    {"market", [] { return UIMarket01::create(); }},
    {"market_buy", [] { return UIMarketOK::create(); }},
    {"market_offer", [] { return UIMarketBuy::create(); }},
    {"market_sell", [] { return UISellitems::create(); }},
    {"sign_in", [] { return UIRegister::create(); }},
    {"sign_in_reward", [] { return UIRegisterOK::create(610104); }},
    {"tavern", [] { return UITavernThree::create(); }},
    {"draw_results", [] { return UITavernBuyTen::create(GoldOne, std::vector<UITavernResponse_ST>{{100101, 1}}, nullptr); }},
    {"new_hero", [] { return UITavernShowHero::create(102001, false); }},
    {"pause", [] { return UIGamePause::createFromManger(nullptr); }},
    {"level_up", [] { return UICityLeveUp::create(1); }},
    {"energy", [] { return UILv2Cope01::create(); }},
    {"energy_full", [] { return UILv2Cope02::create(); }},
    {"gold", [] { return UIGemForGold::create(); }},
    {"vip", [] { return UIVIPPanle::create(); }},
    {"recharge", [] { return UIRecharge::create(); }},
    {"profile", [] { return UIUserDetails::create(); }},
    {"heads", [] { return UItouxiangxuanze::create(12402); }},
    {"gift_code", [] { return UIUserDetails2::create(); }},
    {"lesson", [] { return UIduihuazuo::create(8773, NewHandManger::DialogCallback([](int) {})); }},
    {"story_right", [] { return UIduihuazuo::createStoryDialog(9002, NewHandManger::DialogCallback([](int) {})); }},
    {"activities", [] { return UIActivity::create(); }},
    {"chat", [] {
        // The talk is built here and handed to the account before the screen is made. The texts
        // differ on purpose in length: a short one, one that needs several lines, a tiny one, and
        // one made of nothing but @number@ marks.
        std::vector<Cmd::TalkBroad> talk;
        for (const char* text : {"大家好！@5@", "有人想一起去打恶魔塔吗？我已经到第九层了，可是上面的敌人实在太厉害，谁能教教我怎么排阵？@12@@12@", "ok",
                                 "@0@@1@@2@@3@@4@@5@@6@@7@@8@@9@@10@@11@@12@@13@@14@@15@@16@@17@@18@@19@@21@", "把盾兵放在最前面就好。"}) {
            // The message is added first and filled afterwards, so talk.size() below counts it
            // already and runs from 1 to 5. The reference holds only until the next emplace_back,
            // which may move the list, so each round takes a new one.
            Cmd::TalkBroad& one = talk.emplace_back();
            // Only the third of the five messages has a size that 3 divides, so "ok" is the
            // player's own and the other four come from somebody else.
            one.set_uid(talk.size() % 3 ? "1" : account().m_uid);
            one.set_name(talk.size() % 3 ? "星落的骑士" : "我");
            // Gives 12401 to 12405, a different figure for each message.
            one.set_figure(12400 + int(talk.size()));
            one.set_text(text);
        }
        account().setChatData(talk, 1);
        // The level stays at 3 for the entries that follow.
        account().m_vipLevel = 3;
        return UIChatscreen::create();
    }},
    {"player_card", [] {
        // This card is filled from a role made on the spot, not from the account; only the four
        // fields below are set.
        Cmd::Simple_ArenaRole role;
        role.set_rolename("星落的骑士");
        role.set_mclv(31);
        role.set_figure(12401);
        role.set_ftcapacity(12800);
        return UIChatscreen02::create(role);
    }},
    {"friends", [] { return UIGoodfriend::create(); }},
    {"guild", [] { return UIGongHuiCreate::create(); }},
    {"tasks", [] { return UITask::create(); }},
    {"daily_tasks", [] { return UITask2::create(); }},
    {"reward_task", [] { return UITaskReward::create(15103); }},
    {"reward_items", [] { return UITaskReward::create(std::string("100101,3;100109,50;100110,12000;104011,2")); }},
    {"reward_many", [] {
        // Thirteen items with seven different ids: i = 7 starts again at 100101, so six ids come
        // twice. The counts go from 1 over 91 and 181 up to 1081, which shows numbers of one to
        // four digits.
        std::vector<SimpleItemData_ST> all;
        for (int i = 0; i < 13; ++i) all.push_back({100101 + i % 7, 1 + 90 * i});
        return UITaskReward::create(all, 0);
    }},
    {"bread_guide", [] { return UIBreadGuide::create(); }},
    {"skip_guide", [] { return UIIgnoreNewHand::create(); }},
    {"question", [] { return UILv2Interface02::create(); }},
    {"drag_hint", [] { return UITouchMoveLayer::create({200, 300}, {500, 800}, [](Point, TouchPhase) {}); }},
    {"arena", [] { return UICompetitive::create(); }},
    {"arena_challenge", [] { return meetRivals(), UItiaozhanqueren::create(0); }},
    {"arena_records", [] { return meetRivals(), UIChallengeRecord::create(); }},
    {"arena_rewards", [] { return account().m_arenaRank = 7, UIRankingReward::create(); }},
    {"arena_shop", [] { return UICompExchange::create(); }},
    {"ranking_arena", [] { return UICompRanking::create(int(UICompRanking::Arena)); }},
    {"ranking_boss", [] { return UICompRanking::create(int(UICompRanking::WorldBoss)); }},
    {"ranking_throne", [] { return UICompRanking::create(int(UICompRanking::Throne)); }},
    {"team_tip", [] {
        // The rivals have to be there before a tip is made for number 0 of them. The tip then gets
        // its content and its place by two more calls, which create does not replace.
        meetRivals();
        UILineupTps* const tip = UILineupTps::create(0);
        tip->initArenaCampView();
        tip->initUIWithWorldPoint({250, 600}, 60, 2);
        return tip;
    }},
    {"prison", [] { return meetRivals(), UIPrison::create(); }},
    {"prison_records", [] { return meetRivals(), UIPrisonRecord::create(); }},
    {"mask", [] { return UIMaskLayer::createWithRect({260, 600, 200, 90}, NewHandManger::TouchCallback([](Widget*, TouchPhase) {}), false); }},
    {"tips", [] { return UITips::create(UtilForText::createRichTextWithText({{"释放囚犯？", 35}})); }},
    {"hall", [] { return UiHeroSet::create(); }},
    {"bag", [] { return UIWarehouse::create(); }},
    {"bag_combine", [] { return UIItemCompose::create(103001); }},
    {"bag_sell", [] { return UIListSell::create(account().getOwnerItemsVector()); }},
    {"bag_sell_one", [] { return UIWarehouseC06::create(100101, 3); }},
    {"mails", [] { return UIMailBox::create(); }},
    {"item_potion", [] { return UIWarehouseC01::create(100101); }},
    {"item_chip", [] { return UIWarehouseC01::create(101002); }},
    {"item_fragment", [] { return UIWarehouseC01::create(103001); }},
    {"item_piece", [] { return UIWarehouseC01::create(300401); }},
    {"item_ore", [] { return UIWarehouseC01::create(104011); }},
};

// The parameter is the width of the display; the height is 1280 for all of them.
class Gallery : public Journey, public testing::WithParamInterface<int> {
protected:
    Gallery() {
        // Journey's constructor has run before this body, so what is running is ended first, the
        // window is changed while nothing runs, and the start then takes the new size.
        end();
        window = {float(GetParam()), 1280};
        start();
    }
};

// Opens the table's screens one after another over the same city, takes a picture of each, closes
// it, and compares the number of living nodes with the number before it was made.
TEST_P(Gallery, EveryScreenOpensAndGoes) {
    closeNotices();
    enterGame();
    // Moves the finger 640 along y with x unchanged before the city's picture is taken. The lift
    // ends the touch, so that no finger is left down when the screens come.
    player->touch({360, 560});
    player->drag({360, 1200});
    player->lift();
    player->wait(1);
    picture("gallery/city_" + std::to_string(GetParam()));
    for (const Shown& one : shown) {
        // ONLY is compared with the beginning of the name, so "prompt_energy" also runs
        // prompt_energy_max, and "arena" runs every entry that begins so. Without the variable all
        // entries run.
        if (const char* only = std::getenv("ONLY"); only && !std::string_view(one.name).starts_with(only)) continue;
        SCOPED_TRACE(one.name);
        // Counted before create, so that everything the entry makes is part of the comparison.
        const int before = engine::Player::livingNodes();
        {
            // The inner braces end the life of this Hold before the nodes are counted again;
            // otherwise the test itself would still have a hand on the screen. If create gives
            // null, the assertion leaves the whole test, and the entries after it are not shown.
            const Hold<BaseUILayer> screen = one.create();
            ASSERT_TRUE(screen);
            Stage::add(screen, 3000);
            player->wait(1);
            picture("gallery/" + std::string(one.name) + "_" + std::to_string(GetParam()));
            screen->close();
        }
        // Gives the closed screen a tenth of a second to go before the count.
        player->wait(0.1f);
        // One node more than before is allowed: from 100, a count of 101 passes and 102 fails. It
        // is an expectation, not an assertion, so the next screens are still shown after a
        // failure.
        EXPECT_LE(engine::Player::livingNodes(), before + 1) << "something is left alive";
    }
}

// Starts the story from the first screens and lets it run out. The test looks for "skip" only as a
// sign that the story is on and never presses it, so the city has to come by itself.
TEST_P(Gallery, TheStoryEndsInTheCity) {
    closeNotices();
    press("Button_6");
    until("skip");
    // Each number is the wait before a page's picture, counted from the picture before, so the
    // pages are taken after about 7, 14, 20.5, 30.5 and 37.8 seconds. If the story's timing
    // changes, these must change with it. All must be written as floats, since the list takes a
    // single type.
    for (int page = 0; const float seconds : {7.f, 7.f, 6.5f, 10.f, 7.3f}) {
        player->wait(seconds);
        picture("gallery/story_" + std::to_string(++page) + "_" + std::to_string(GetParam()));
    }
    until("Button_39");
}
// Runs both tests at each width, six runs in all. A filter needs the name with its prefix and
// index: Widths/Gallery.EveryScreenOpensAndGoes/0 is the one for 576. The pictures carry the width
// in their names, so the runs do not overwrite each other.
INSTANTIATE_TEST_SUITE_P(Widths, Gallery, testing::Values(576, 720, 800));

}  // namespace
