/*
 * Enters the main city with a made-up account, lets time pass and checks what the player then
 * sees. A test calls enter(), which fills the account and shows a new city, then changes the
 * account, the clock or the open screens and reads the widgets by name. Account, guide and the
 * book of open screens are shared state: they survive a change of scene, which several tests use
 * to see what a second city still remembers.
 */
#include "app/LocalUserDataManger.h"
#include "engine/clock.h"
#include "scenes/maincity/MainCityScence.h"
#include "scenes/maincity/UICityLeveUp.h"
#include "scenes/maincity/UILv2Cope.h"
#include "screens/shop/UIVIPPanle.h"
#include "screens/social/UITaskReward.h"
#include "state/LineUpData.h"
#include "state/ObjectMassageManger.h"
#include "state/TaskManage.h"
#include "tests/scenes/OwnScene.h"
#include "ui/NewHandManger.h"
#include "ui/UIlianjieshibai.h"
#include "ui/UIShowMsg.h"
#include "ui/UIUpdateDataWhenTimeout.h"

class City : public OwnScene {
protected:
    City() { LocalUserDataManger::shareLocalUserDataManger()->setFirstStart(); }  // else the guide asks first
    // The account is filled before the city is created, so the city starts from these values. A
    // second call overwrites them; a test that needs a changed level to last builds its next city
    // by hand.
    MainCityScence& enter(int level = 1, int energy = 10, int vip = 0) {
        Cmd::Role role;
        role.set_mclv(level);
        role.set_energy(energy);
        role.set_viplv(vip);
        role.set_name("tom");
        account().initHeroWithConfig();
        account().initUserBaseData(role);
        auto& scene = make<Scene>();
        MainCityScence& city = *MainCityScence::create();
        scene.add(city);
        Stage::show(scene);
        player.wait();
        return city;
    }
    static void forgetTheConnection() {  // there is none, and each request says so
        for (Node* one : Stage::scene()->children())
            if (auto* dialog = as<UIlianjieshibai>(one)) dialog->close();
    }
    // Gives an empty string when no toast is up, so it can be compared without a check.
    std::string toast() { return player.sees("Label_txt") ? player.reads("Label_txt") : ""; }
};

TEST_F(City, EnergyGrowsEveryFiveMinutesUpToItsLimit) {
    for (const int ahead : {0, 1000}) {  // the server's clock
        SCOPED_TRACE(ahead);
        enter(1, 58);
        // The time stamp may lie 1000 seconds ahead of the local clock, and growth must still take
        // the full five minutes from now.
        account().takeEnergy(58, int(Clock::seconds()) + ahead);
        player.wait(299.5f);
        EXPECT_EQ(account().getUserEnergy(), 58);
        player.wait(1);
        EXPECT_EQ(account().getUserEnergy(), 59);
        // After 1200.5 seconds in total four points would have grown, but 58 + 4 is cut to the
        // limit of 60.
        player.wait(900);
        EXPECT_EQ(account().getUserEnergy(), 60);
        EXPECT_EQ(player.sees("tili")->at("BitmapLabel_6").text(), "60/60");
    }
}

// And in battles. A result brings what has grown until then, which does not come once more.
TEST_F(City, EnergyThatGrowsInABattleCountsOnce) {
    for (const bool tells : {true, false}) {
        SCOPED_TRACE(tells);
        enter(1, 50);
        // 290 of the 300 seconds have already passed, so the next point is due in ten, during the
        // battle.
        account().takeEnergy(50, int(Clock::seconds()) - 290);
        // Holds the city while another scene is shown, so the same one can come back.
        const Hold<Scene> city = Stage::scene();
        Stage::show(make<Scene>());
        player.wait(20);
        EXPECT_EQ(account().getUserEnergy(), 50);
        // The result brings the grown point but keeps the old time stamp; the city must not add
        // that point again when it returns.
        if (tells) account().takeEnergy(51, account().m_energyTime);
        player.wait(5);
        Stage::show(*city);
        // Now 290 + 20 + 5 + 280 = 595 seconds have passed since the stamp, so the second point is
        // still due; ten more seconds cross 600.
        player.wait(280);
        EXPECT_EQ(account().getUserEnergy(), 51);
        player.wait(10);
        EXPECT_EQ(account().getUserEnergy(), 52);
    }
}

TEST_F(City, MidnightReachesWhoeverStandsThere) {
    // Four seconds before the end of the day: the first look comes two seconds before midnight,
    // the second two seconds after.
    player.setClock(24 * 3600 - 4);
    enter();
    const auto loads = [] {
        return std::ranges::any_of(Stage::scene()->children(), [](Node* one) { return as<UIUpdateDataWhenTimeout>(one); });
    };
    player.wait(2);
    EXPECT_FALSE(loads());
    player.wait(4);
    EXPECT_TRUE(loads());
}

TEST_F(City, BuildingsOpenAtTheirLevel) {
    const auto refuses = [&](const char* building, int level, int gate) {
        enter(level).openUI(building);
        player.wait(0.1f);
        // The toast must name the level itself, so a refusal for another reason does not pass.
        return toast() == words(10390) + std::to_string(gate) + words(10391);
    };
    EXPECT_TRUE(refuses("Button_31_0_1", 26, 27));
    EXPECT_FALSE(refuses("Button_31_0_1", 27, 27));
    EXPECT_TRUE(refuses("jingbi", 9, 10));
    // The arena's level is read from the table, so a change there moves both checks with it.
    const int arena = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    EXPECT_TRUE(refuses("Button_31", arena - 1, arena));
    EXPECT_FALSE(refuses("Button_31", arena, arena));
}

TEST_F(City, TheBadgeShowsTheRankOfTheGuest) {
    // The badge belongs to ranks 1 to 15; both neighbours of that range are tried.
    const std::pair<int, bool> ranks[] = {{0, false}, {1, true}, {15, true}, {16, false}};
    for (const auto& [vip, shown] : ranks) {
        enter(1, 10, vip);
        EXPECT_EQ(player.sees("Image_30") != nullptr, shown) << vip;
    }
}

TEST_F(City, ARisenLevelIsToldOnce) {
    enter(3);
    BaseUILayer& reward = *UITaskReward::create(std::string("100110,5"));
    Stage::add(&reward);
    account().setUserLeve(4);
    player.wait(1);
    EXPECT_FALSE(player.sees("Button_16")) << "first the player looks at what he has won";
    reward.close();
    player.wait(1);
    EXPECT_TRUE(player.sees("Button_16"));
    account().setUserLeve(5);
    // These cities are built without enter(), which would put the level back. The first one tells
    // of level 5, the second must know that it has been told.
    for (const bool tells : {true, false}) {
        auto& scene = make<Scene>();
        scene.add(MainCityScence::create());
        Stage::show(scene);
        player.wait(1);
        EXPECT_EQ(player.sees("Button_16") != nullptr, tells);
    }
}

TEST_F(City, OnlyWhatWasOpenComesBackAfterABattle) {
    UIOpenManager& book = *UIOpenManager::shareUIOpenManager();
    MainCityScence& city = enter(30);
    BaseUILayer* const closed = UILv2Cope01::create();
    city.add(closed);
    // The panel is opened inside a screen that then closes, so it must leave the book together
    // with its parent and not come back on its own.
    closed->add(UIVIPPanle::create());
    city.add(UILv2Cope02::create());
    closed->close();
    player.wait();
    book.BackupUiData();
    // A new node stands in for the next city as the parent, so what is found in it was reopened
    // from the backup.
    Node& next = make<Node>();
    Stage::add(next);
    book.setOpenedUiParent(&next);
    book.OpenBackupUi();
    std::vector<std::string> names;
    for (Node* child : next.children())
        if (auto* screen = as<BaseUILayer>(child)) names.push_back(screen->m_uiName);
    EXPECT_EQ(names, std::vector<std::string>{"UILv2Cope02"});
}

TEST_F(City, AWonChapterShowsTheMapOnce) {
    UIOpenManager& book = *UIOpenManager::shareUIOpenManager();
    enter(30);
    // Showing the map uses the flag up: the first loaded city has the pages, the second does not.
    book.m_isOpenWorldMap = true;
    for (const bool first : {true, false}) {
        book.LoadingSceneMainCity(true);
        player.wait(0.1f);
        EXPECT_EQ(player.sees("PageView_1") != nullptr, first);
    }
}

// The first of the saved line-ups may be another mode's.
TEST_F(City, TheMainTeamWalksUntilAnotherIsChosen) {
    LineUpData{"A", {"1002", "0", "0", "0", "0"}, 0}.Save();
    for (const int chosen : {0, LineUpData::firstId}) {
        // Set before enter(), so the new city finds the choice. With 0 the empty main team leaves
        // the streets bare; with the saved line-up its hero walks there.
        Settings::setNumber(keyOf(LineUpMode::MainTeam), chosen);
        Node& streets = enter().child<Widget>("MainCity")->at("Panel_45");  // the main team is empty
        EXPECT_EQ(std::ranges::any_of(streets.children(), [](Node* one) { return as<Figure>(one); }), chosen != 0);
    }
}

// A battle takes the city's layout away while the city still lives; news that come then must find nothing to break.
TEST_F(City, NewsAfterTheCityWasCleared) {
    MainCityScence& city = enter();
    city.removeAll();
    city.setRedPoint();
    city.initHeroST({"1001", "0", "0", "0", "0"});
    city.heroLoad();
    ObjectMassageManger::userDataChange();
    // Half a minute lets what the city does over time run against the cleared layout too.
    player.wait(30);
}

TEST_F(City, AChestOfTheDayThatIsReachedIsMarked) {
    MainCityScence& city = enter();
    TaskManage& tasks = *TaskManage::shareTaskManage();
    tasks.setLiveness(20);
    // With a liveness of 20 the chest is reached in both rounds; the red mark goes once 14000 is
    // among the rewards taken.
    for (const std::vector<int>& taken : {std::vector<int>{}, {14000}}) {
        tasks.m_livenessRewardList = taken;
        city.setRedPoint();
        EXPECT_EQ(player.sees("Button_36")->at("img_red").visible, taken.empty());
    }
}

TEST_F(City, TheEnergyPanelCountsDown) {
    // The limit is 69 at level 10 and 79 at level 20. With 60 points and 180 seconds gone, the
    // next point needs 120 seconds and the eight after it 40 minutes, which makes 42. An elapsed
    // 780 is two full periods and 180 seconds, so it shows the same.
    const struct { int level, energy, elapsed; const char *next, *all; } cases[] = {
        {10, 60, 180, "02:00", "00:42:00"}, {20, 68, 0, "05:00", "00:55:00"},       {20, 67, 0, "05:00", "01:00:00"},
        {10, 60, 780, "02:00", "00:42:00"}, {10, 68, 180, "02:00", "00:02:00"},     {10, 69, 180, "00:00", "00:00:00"}};
    for (const auto& one : cases) {
        MainCityScence& city = enter(one.level, one.energy);
        account().takeEnergy(one.energy, int(Clock::seconds()) - one.elapsed);
        city.add(UILv2Cope01::create());
        player.wait(0.2f);
        EXPECT_EQ(player.reads("Label_oneTime"), one.next);
        EXPECT_EQ(player.reads("Label_allTime"), one.all);
    }
    // The last case left level 10, so 70 is above the limit of 69 and the panel changes to its
    // other form while it is open.
    account().setUserEnergy(70);
    player.wait(1.5f);
    EXPECT_TRUE(player.sees("buttonClose_0")) << "more than full";
    EXPECT_FALSE(player.sees("buttonClose"));
}

TEST_F(City, TheWayToTheNextVipLevel) {
    const int needed = tables().getConfigtab_vip_sysDataST(242004).charge_demand;
    // At level 3 a quarter of what level 4 demands fills a quarter of the bar. Level 15 has
    // nothing after it: the bar is full whatever was gained, and both number and button are gone.
    const struct { int level, gained; float percent; bool number; } cases[] = {
        {3, 0, 0, true}, {3, needed / 4, 25, true}, {15, 7, 100, false}};
    for (const auto& one : cases) {
        MainCityScence& city = enter(1, 10, one.level);
        account().m_vipExp = one.gained;
        city.add(UIVIPPanle::create());
        player.wait(0.1f);
        EXPECT_EQ(player.sees("bar_exp")->percent, one.percent);
        EXPECT_EQ(player.sees("vip_exp") != nullptr, one.number);
        EXPECT_EQ(player.sees("Button_y") != nullptr, one.level < 15);
    }
}

// What the server has not confirmed is not the player's yet; an emptied name is none.
TEST_F(City, AnEmptiedNameStays) {
    MainCityScence& city = enter();
    city.openUI("Button_17");
    player.wait();
    player.press("TextField_0");
    // Three deletions empty "tom"; closing the panel then must neither store nor send the empty
    // name.
    for (int i = 0; i < 3; ++i) player.host().deleteBackward();
    player.closeKeyboard();
    EXPECT_EQ(player.reads("TextField_0"), "");
    player.press("buttonClose");
    player.wait();
    EXPECT_EQ(account().m_name, "tom");
    EXPECT_EQ(player.sees("Button_qd_0_0"), nullptr) << "nothing was sent, or the lack of a connection would be told";
}

// The push tells what there is now, a piece of equipment by a number of its own.
TEST_F(City, AGiftOfEquipmentIsShownThoughItsKindIsOwned) {
    Cmd::BuItem gift;
    // Both pieces are of kind 300001 but have ids of their own. The second must again be shown as
    // one piece, not as a total or as nothing new.
    for (const int id : {1000001, 1000002}) {
        MainCityScence& city = enter();
        gift.set_id(101);
        // The message is reused, and without this the second push would carry the first piece as
        // well.
        gift.clear_list();
        Cmd::Item& piece = *gift.add_list();
        piece.set_id(id);
        piece.set_tid(300001);
        piece.set_num(1);
        std::string body = gift.SerializeAsString();
        city.reciveDataHandler(body, client_protocol::CP_GRANT_ITEM, true);
        player.wait(0.5f);
        ASSERT_TRUE(player.sees("RewardItem", 300001)) << id;
        EXPECT_EQ(player.sees("RewardItem", 300001)->at("Label_num").text(), "1");
    }
}

TEST_F(City, PushesAndRepliesKeepToTheirRoads) {
    MainCityScence& city = enter();
    Cmd::RoleEnergy energy;
    energy.set_energy(77);
    std::string body = energy.SerializeAsString();
    // The last argument tells a push from a reply. Energy arriving as a push and a recharge
    // arriving as a reply are each on the wrong road, and neither may change the account.
    city.reciveDataHandler(body, client_protocol::CP_LOAD_ENERGY, true);
    EXPECT_NE(account().getUserEnergy(), 77);
    Cmd::Recharge paid;
    paid.set_viplv(9);
    body = paid.SerializeAsString();
    city.reciveDataHandler(body, client_protocol::CP_RECHARGE, false);
    EXPECT_EQ(account().getUserVipLevel(), 0);
}

// The popup about a new level comes first; a lesson that was due then goes on, and nothing else closes what is open.
TEST_F(City, ALessonWaitsForTheNewsOfALevel) {
    // Step 8747 is a lesson that is due, 0 is none. Both must wait behind the popup; confirming it
    // moves the first to 8748 and closes the open screen, while without a lesson that screen
    // stays.
    for (const int step : {8747, 0}) {
        NewHandManger::destroyInstance();
        NewHandManger& guide = *NewHandManger::sharedNewHandManger();
        guide.m_tid = step;
        enter(3);
        account().setUserLeve(4);
        auto& scene = make<Scene>();
        MainCityScence& city = *MainCityScence::create();
        scene.add(city);
        Stage::show(scene);
        player.wait(1);
        city.add(UILv2Cope02::create());
        // The dialog about the missing connection would lie over the popup and take the press.
        forgetTheConnection();
        ASSERT_TRUE(player.sees("Button_16"));
        EXPECT_EQ(guide.m_tid, step);
        player.press("Button_16");
        player.wait(0.5f);
        EXPECT_EQ(guide.m_tid, step ? 8748 : 0);
        EXPECT_EQ(player.sees("button2") == nullptr, step != 0);
    }
}

// A gift may come while somebody speaks.
TEST_F(City, NothingCoversTheBuildingOfALesson) {
    NewHandManger::destroyInstance();
    MainCityScence& city = enter(3);
    // Somebody speaks at this step. The tap that moves the guide to 8824 must also take the gift's
    // screen away, or it would cover the building shown next.
    city.gotoNextNewHandStep(8823);
    city.add(UITaskReward::create(std::string("100110,5")));
    player.wait(0.5f);
    forgetTheConnection();
    ASSERT_TRUE(player.sees("Button_qd_0"));
    player.touch({360, 900});
    player.lift();
    player.wait(0.1f);
    EXPECT_EQ(NewHandManger::sharedNewHandManger()->m_tid, 8824);
    EXPECT_FALSE(player.sees("Button_qd_0"));
}

TEST_F(City, TheLessonOfTheNewLevelCountsWhenItIsTouched) {
    NewHandManger::destroyInstance();
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_tid = 8759;
    MainCityScence& city = enter(4);
    // Opening the popup must leave the guide at its step; touching the pointer moves it on and
    // closes the popup.
    city.add(UICityLeveUp::create(3));
    player.wait(0.5f);
    EXPECT_EQ(guide.m_tid, 8759);
    forgetTheConnection();
    player.press("pm");
    player.wait(0.1f);
    EXPECT_EQ(guide.m_tid, 8760);
    EXPECT_FALSE(player.sees("Button_16"));
}

TEST_F(City, ANewLevelShowsTheEnergyWithoutWhatItGave) {
    // Going from level 3 to 5 pays the rewards of rows 3 and 4, and the popup subtracts both to
    // show the energy from before.
    const int given = rules::levelRow(3).power_reward + rules::levelRow(4).power_reward;
    // With -1 the account holds one point less than was given, as after spending some, and the
    // text must stop at 0 instead of going negative.
    for (const int left : {7, -1}) {
        enter(5, given + left).add(UICityLeveUp::create(3));
        player.wait(0.5f);
        EXPECT_EQ(player.reads("text2_0"), std::to_string(std::max(0, left)));
    }
}

// A screen that has closed may still say something.
TEST_F(City, AToastThatNobodySeesLeavesTheNextOneAlone) {
    enter();
    // This toast is created but not added to the stage, so it must not count as one that the next
    // has to make room for; 640 is half of the height of 1280.
    UIShowMsg::showMsg("unseen", 1.5f);
    player.wait(0.1f);
    UIShowMsg* const seen = UIShowMsg::showMsg("seen", 1.5f);
    EXPECT_EQ(seen->position.y, 640) << "it stands in the middle, as the only one";
    Stage::add(seen);
    player.wait(0.1f);
    EXPECT_EQ(toast(), "seen");
}
