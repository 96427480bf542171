// Sweeps, tower and throne.
#include "battle/units/BaseSprite.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIDevilTower.h"
#include "screens/pve/UIShijieBoss.h"
#include "screens/pve/UIshouliedadian1.h"
#include "screens/pve/UIThroneHeroSelect.h"
#include "tests/screens/OwnGame.h"
#include "ui/UIObjectManger.h"

namespace {

using namespace client_protocol;

// Checks the screens for stages, tower, world boss and throne without a server. A test writes
// level, energy, items and progress into the account, creates the screen from that and reads its
// labels or presses its buttons. Replies are handed in directly, either through answer() or
// through the shared socket manager with a hand-made list of waiting requests. Account data has to
// be set before the screen is created, because the screen is built from it.
class Pve : public OwnGame {
protected:
    Pve() { Pictures::addSheet("plist/itemIconPlist.plist"); }
    // Hands the account an item list with this one entry, as if it had come from the server. Zero
    // tickets are an entry with the number 0.
    void ownTickets(int count) {
        Cmd::ItemList items;
        Cmd::Item& tickets = *items.add_list();
        tickets.set_id(100107);
        tickets.set_tid(100107);
        tickets.set_num(count);
        account().initItemList(items);
    }
    // Sets the level first, then creates the chapter screen at stage 400101. The default of 30 is
    // enough for sweeping there, while 1 is not.
    UICopyMain& openStage(int level = 30) {
        account().m_level = level;
        UICopyMain* const stages = UICopyMain::create(UICopyMain::Chapter, 1, 400101);
        stages->UpdateHeroInfos(LineUpMode::Chapters);
        return show(stages);
    }
};

TEST_F(Pve, ASweepIsBoundedByWhateverIsScarcest) {
    // Taken from the table, so that the cases stay right when the number of tries per day changes.
    const int most = tables().getConfigtab_checkpoints_sysDataST(400101).through_times;
    // The smallest bound wins: 60 energy at 6 each pays for ten, five tries left make it five, and
    // three tickets three. A cost of 0 must not be divided by; energy is then no bound. With x0
    // the dialog names what is missing.
    const struct { int cost, energy, tries, tickets; const char* count; UIPrompt* (*dialog)(); } cases[] = {
        {6, 60, 0, 50, "x10", nullptr}, {6, 60, most - 5, 50, "x5", nullptr}, {6, 60, most - 5, 3, "x3", nullptr},
        {0, 0, 0, 50, "x10", nullptr},
        {6, 5, 0, 50, "x0", &UIPrompt::create_energy}, {6, 60, most, 50, "x0", &UIPrompt::create_fight},
        {6, 60, 0, 0, "x0", &UIPrompt::create_mop_up}};
    for (const auto& [cost, energy, tries, tickets, count, dialog] : cases) {
        SCOPED_TRACE(formatted("cost %d, energy %d, tickets %d", cost, energy, tickets));
        // auto makes a copy of the row, so the changed cost has to be stored before the screen
        // reads it.
        auto stage = tables().getConfigtab_checkpoints_sysDataST(400101);
        stage.energy_expend = cost;
        tables().checkpoints_sys.store(stage);
        account().m_energy = energy;
        won(400101, 3, tries);
        ownTickets(tickets);
        UICopyMain& stages = openStage();
        EXPECT_EQ(player.reads("Label_sweeps"), count);
        player.press("Button_56");
        player.wait(0.3f);
        EXPECT_EQ(player.sees("Button_25") != nullptr, !dialog) << "the choice of a number";
        // Read before the screen is closed, since the prompt's text cannot be asked for
        // afterwards.
        const std::string said = dialog ? player.reads("text_middle") : "";
        stages.close();
        if (!dialog) continue;
        // The prompts share their widget names, so the expected one is built anew and recognised
        // by its text.
        UIPrompt& expected = show(dialog());
        EXPECT_EQ(said, player.reads("text_middle"));
        expected.close();
    }
}

TEST_F(Pve, OnlyAStageWithThreeStarsIsSwept) {
    account().m_energy = 60;
    ownTickets(9);
    // Each case breaks one condition: three stars with level 1, then level 30 with two stars.
    // Energy and tickets are sufficient both times, so they cannot be the reason.
    for (const auto& [level, stars] : {std::pair(1, 3), {30, 2}}) {
        won(400101, stars);
        UICopyMain& stages = openStage(level);
        player.press("Button_56");
        player.wait(0.3f);
        EXPECT_FALSE(player.sees("Button_25")) << level;
        stages.close();
    }
}

TEST_F(Pve, ASweepStaysWithItsStage) {
    won(400101, 3);
    UICopyMain& stages = openStage();
    auto& waiting = ClientSocketManger::sharedClientSocketManger()->getDelegatelist(CP_TOWER_MOPUP);
    // An entry in this list is a request that still waits for its reply. It makes the screen
    // believe that a sweep is under way, and the choice of another stage then has no effect.
    waiting.emplace_back(&stages);
    player.press("Button_58_0", 1);
    EXPECT_EQ(player.reads("Label_03_1"), tables().getConfigtab_checkpoints_sysDataST(400101).checkpoint_name);
    // The list belongs to the shared manager and would keep a pointer to this screen after the
    // test.
    waiting.clear();
}

// The server has replaced the one before by then.
TEST_F(Pve, OnlyTheStageThatWasEnteredLastOpens) {
    own({{1001, 100}});
    const Link<UICopyMain> stages = openStage();
    ClientSocketManger& server = *ClientSocketManger::sharedClientSocketManger();
    auto& waiting = server.getDelegatelist(CP_TOWER_ENTER);
    // Two requests wait in the order in which they were sent. Each keeps its own message, by which
    // the stage is known when the reply comes; the first is overdue.
    for (const int stage : {400101, 400102}) {
        Cmd::TemplateIdx_Request request;
        request.set_tid(stage);
        waiting.emplace_back(stages, request.SerializeAsString()).isOverdue = stage == 400101;
    }
    // The second request is not overdue, so going back has to be refused.
    player.press("Button_back_0");
    ASSERT_TRUE(stages) << "while it is being entered";
    // Delivers one empty reply through the manager, as the connection would, and gives the stage
    // of the battle that is open afterwards, or 0 if there is none.
    const auto opened = [&] {
        _SocketData entered{CP_TOWER_ENTER, 0, Cmd::EnterTower_Response().SerializeAsString()};
        server.sendHandler(&entered);
        player.wait(0.05f);
        const auto* war = as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer);
        return war ? war->m_mapID : 0;
    };
    // Replies are matched in the order of the requests. The first one belongs to the overdue
    // 400101 and opens nothing, the second opens 400102.
    EXPECT_EQ(opened(), 0);
    EXPECT_EQ(opened(), 400102);
}

// The next one is chosen by itself, also when the player is not ready for it.
TEST_F(Pve, AStageOfASpecialCopyNeedsItsLevel) {
    account().m_energy = 60;
    // Level 8 is below the 12 that the next stage asks for. There is energy enough, so the label
    // can speak of nothing but the level.
    account().m_level = 8;
    won(406801, 3);
    show(UICopyMain::create(UICopyMain::Gold, 1, 0));
    player.press("Button_57");
    player.wait(0.3f);
    EXPECT_EQ(player.reads("Label_txt"), "12级后可以挑战");
}

// What the player has arranged for a mode is what its screen sends into battle.
TEST_F(Pve, EachModeSendsTheTeamThatWasArrangedForIt) {
    own({{1001, 100}, {1002, 90}});
    LineUpData{"main", {"1001", "0", "0", "0", "0"}, 0}.Save();
    LineUpData{"other", {"1002", "0", "0", "0", "0"}, 1}.Save();
    // Remembers line-up 101 under the mode's key, lets the screen receive its reply and looks at
    // the first hero of the battle. Finding 1002 proves that the key was followed, because 1001
    // leads the line-up at 100.
    const auto sends = [&](auto& screen, int command, const google::protobuf::Message& reply, const char* key) {
        SCOPED_TRACE(key);
        Settings::setNumber(key, 101);
        OwnGame::answer(screen, command, Cmd::TemplateIdx_Request(), reply);
        player.wait(0.05f);
        const auto* war = as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer);
        ASSERT_TRUE(war);
        EXPECT_EQ(war->getOurHeroVector()[0]->m_cardId, 1002);
        // An empty scene takes the place of the battle, so that the next mode has to open its own.
        Stage::show(make<Scene>());
        player.wait(0.1f);
    };
    account().setTowerData({405601, 405600, 0, 0});
    sends(show(UIDevilTower::create()), CP_ENTER_LEVEL, Cmd::EnterTower_Response(), "rw02");
    // Has to stand before the screen is created, which takes the boss from the account.
    account().m_worldBoss.m_bossId = 409001;
    sends(show(UIShijieBoss::create()), CP_ENTER_WORLDBOSS, Cmd::EnterArena_Response(), "rw04");
}

// Also while the phone lies in a pocket, where no frame comes.
TEST_F(Pve, TheRestAfterTheBossEndsByTheClock) {
    constexpr int now = 1'800'000'000;
    player.setClock(now);
    UIShijieBoss& boss = show(UIShijieBoss::create());
    Cmd::WorldBossRole role;
    role.set_bossid(409001);
    role.set_cdtime(now + 60);
    answer(boss, CP_LOAD_WORLDBOSS, Cmd::TemplateIdx_Request(), role);
    EXPECT_TRUE(player.sees("Label_cd"));
    // The clock jumps by the whole rest while hardly more than a second of frames passes. That is
    // enough for one tick; a countdown by frames would still have about 59 seconds to go.
    player.setClock(now + 60);
    player.wait(1.1f);
    EXPECT_FALSE(player.sees("Label_cd"));
}

TEST_F(Pve, TheHallOfCopiesSaysWhatItOpenedLast) {
    // The screen is built from a text with a number and a settings key, and gives back the same.
    // Pressing the button changes both together, so a rebuilt hall knows its latest choice.
    BaseUILayer& hall = show(UIshouliedadian1::createFromManger(dataOf("11,rw08")));
    EXPECT_EQ(textOf(hall.getUIConfData()), "11,rw08");
    player.press("Button_03");
    EXPECT_EQ(textOf(hall.getUIConfData()), "12,rw09");
}

TEST_F(Pve, TheTowerShowsWhereThePlayerStands) {
    const int top = tables().getConfigtab_checkpoints_sysDataST(405601).checkpoint_group_last_id;
    account().m_level = 60;
    // The first two floors are shown among 3 and the fifth among 6. With top + 1 the tower is
    // finished: the number stays at 15 and no floor can be touched.
    const struct { int present, floors; } cases[] = {{405601, 3}, {405602, 3}, {405605, 6}, {top, 15}, {top + 1, 15}};
    for (const auto& [present, floors] : cases) {
        SCOPED_TRACE(present);
        account().setTowerData({present, present - 1, 0, 0});
        account().m_towerBoxes = {{405601, {405601, 1}}};
        UIDevilTower& tower = show(UIDevilTower::create());
        const auto all = tower.child<Widget>("DevilTower")->at("ScrollView_19").children();
        ASSERT_EQ(all.size(), floors);
        // The floors lie in the list from the lowest id upwards, so id is counted along. For
        // 405605 the first four are passed, three of them still offer a box, and the sixth is
        // locked.
        for (int id = 405601; Node* floor : all) {
            Widget& shown = *as<Widget>(floor);
            EXPECT_EQ(shown.at("Image_38").visible, id < present) << id;
            EXPECT_EQ(shown.at("Button_23").visible, id > 405601 && id < present) << id << ": the box of the first is taken";
            EXPECT_EQ(shown.at("Image_33").visible, id > present) << id;
            EXPECT_EQ(shown.at("Panel_1").touchable, id == present) << id;
            ++id;
        }
        tower.close();
    }
}

TEST_F(Pve, EveryFriendLendsOneHero) {
    own({{1001, 500}});
    // The buttons are numbered by friend times ten plus place: 1 is A's 1002, 10 is B's 1002 and
    // 11 is B's 1004. A has an empty place, and B gives a power for the first hero only, so 1004
    // has none.
    account().m_friendTeams = {{"a", "A", {1001, 1002, 0, 1003}, {900, 4000, 0, 100}, 0}, {"b", "B", {1002, 1004}, {700}, 0},
                               {"c", "C", std::vector(40, 1005), {}, 0}};  // who has more than can be shown
    account().setThronePlayerData({{"", "", 1001, 0, 500}, {}, {}, {}, {}});
    // Enough for either hero, 2900 or 420, but not for both at once.
    account().m_gold = 3000;
    show(UIThroneHeroSelect::create(2));
    const auto price = [&] { return player.reads("text2_4_1"); };
    // A refused hero leaves the price as it was. Number 0 is A's 1001, who is refused because the
    // leader is the same hero; that he comes from a friend makes no difference.
    const struct { int hero; const char *price, *why; } steps[] = {
        {0, "0", "the leader fights already"},  {1, "2900", "into the chosen seat"},
        {3, "2900", "one of a friend"},         {10, "2900", "the same hero of somebody else"},
        {11, "2900", "of unknown power"},       {1, "0", "not any more"},
        {10, "0", "the second of a friend"}};
    for (const auto& [hero, sum, why] : steps) {
        player.press("Button_tx", hero);
        EXPECT_EQ(price(), sum) << why;
        player.wait(2);
    }
    player.press("Button_29", 1);
    player.press("Button_tx", 10);
    EXPECT_EQ(price(), "420") << "in place of the first";
    player.press("btn_ok_0");
    std::string team;
    // A seat is written as the owner's id and the hero. The player's own hero has no id in front,
    // and an empty seat gives "0".
    for (const ThronePlayerData_ST& seat : account().getThronePlayerData()) team += seat.m_uid + std::to_string(seat.m_heroId) + " ";
    EXPECT_EQ(team, "1001 b1002 0 0 0 ");
}

}  // namespace
