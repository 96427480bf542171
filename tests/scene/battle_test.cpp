/*
 * Plays battles from the walk-in to the report and checks what the player sees, what the units do
 * and what the server is told. Most tests set the teams, enter a battle, let some seconds pass and
 * then force the outcome, with die or with blood so high that nobody falls, so that they do not
 * depend on how the fight would have gone. Battle holds the shared helpers, Results runs one test
 * over a table of battle kinds, and Control starts with both sides already on the field. The
 * Touches tests build their own Fight because they need another window size.
 */
#include "battle/scene/Box2dWordManger.h"
#include "battle/units/skills/SkillAction.h"
#include "config/rules/EffectKind.h"
#include "screens/lineup/UiCamp.h"
#include "tests/scene/Fight.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace client_protocol;

namespace {

// The test framework makes a new fixture for each test, so account, socket and world start anew.
// Battles within one test share them, along with what is in fight.sent.
struct Battle : testing::Test {
    Fight fight;

    // A stage of the test's own, like the first one of the campaign but for this.
    int stage(const std::function<void(tab_checkpoints_sysDataStruct&)>& change) {
        // Works on a copy, so the campaign's own row stays as it was. Each call uses the id 499999
        // again, so a test has one such stage at a time.
        auto row = tables().getConfigtab_checkpoints_sysDataST(400101);
        row.id = 499999;
        change(row);
        tables().checkpoints_sys.store(row);
        return row.id;
    }
    // Kills without a blow, however much blood is left, and passes over empty places.
    static void die(const Units& side) {
        for (BaseSprite* unit : side)
            if (unit) unit->warBloodEmpty();
    }
    // From the walk-in into the fight.
    void fightFor(float seconds) { fight.player.wait(seconds); }
    // Without a result this is the default message, whose numbers read 0, so a 0 alone does not
    // show that a result was sent.
    template <class Message> Message sent() {
        Message message;
        if (const auto* result = fight.result()) message.ParseFromString(result->body);
        return message;
    }
    // Keeps a 0 for each empty place, so the index in the list is the place on the field.
    static std::vector<int> cardsOf(const Units& side) {
        std::vector<int> cards;
        for (BaseSprite* unit : side) cards.push_back(unit ? unit->m_cardId : 0);
        return cards;
    }
};

TEST_F(Battle, TheSameSeedGivesTheSameBattle) {
    std::vector<std::string> courses;
    for (const uint32_t seed : {7u, 7u, 8u}) {
        // Seeded before the teams and the entry, so that whatever they draw repeats as well. The
        // second battle also starts on what the first one left behind, and anything carried over
        // into it would show up as a different course.
        fight.player.seed(seed);
        fight.own({1002, 1001, 1028, 1008, 1018}, 20);
        fight.opponent({1004, 1005, 1006, 1012, 1024}, 20);
        fight.enter(0, RevoltWar);
        std::string& course = courses.emplace_back();
        for (int i = 0; i < 30; ++i) {
            fightFor(0.5f);
            course += fight.course() + "\n";
        }
    }
    // Compared outside the macro, so a failure does not print courses of 30 lines each.
    EXPECT_TRUE(courses[0] == courses[1]);
    EXPECT_FALSE(courses[0] == courses[2]);
}

TEST_F(Battle, MonstersStandOnThePlacesThatTheTextNames) {
    fight.own({1002, 0, 1001, 1008, 0});
    fight.enter(stage([](auto& row) {
        row.blood_bar_is = true;
        // The fields used here are the card first, the boss mark second, then the level fifth, the
        // place sixth and the scale seventh. Places count from 1: 1502 on place 5 has index 4.
        // 1503 stops before its place and 1504 names a sixth one, so neither appears; 1505 takes
        // place 3 from 1501.
        row.checkpoint_monsters =
            "1501,0,1,1,5,3,1.2;1502,1,2,2,8,5,1.5;1503,0,1,1,5;1504,0,1,1,5,6,1;1505,0,1,1,1,3,1;";
    }), StageWar);
    EXPECT_EQ(cardsOf(fight.war->getEnemyHeroVector()), (std::vector{0, 0, 1505, 0, 1502}))
        << "the later one has the place";
    BaseSprite& boss = *fight.war->getEnemyHeroVector()[4];
    EXPECT_TRUE(boss.m_isBoss && boss.m_heroData.m_level == 8 && boss.m_scale == 1.5f);
    EXPECT_TRUE(fight.player.sees("Image_61")) << "the boss has a bar";
    EXPECT_EQ(cardsOf(fight.war->getOurHeroVector()), (std::vector{1002, 0, 1001, 1008, 0}));
    EXPECT_EQ(fight.war->get_boos_id(), 1502);
    // The heroes stand on places 0, 2 and 3, yet their panels follow each other at an even 116,
    // with no gap for the empty place.
    std::vector<float> places;
    for (Node* node : fight.player.sees("WarInterface")->children())
        if (node->name == "Panel_11") places.push_back(node->position.x);
    EXPECT_EQ(places, (std::vector<float>{186, 302, 418}));
}

TEST_F(Battle, ATapOnACardEndsTheIntroductionToo) {
    // Fight switches the introduction off, so it must be back on before enter, which already puts
    // it on the screen.
    account().m_skipStageIntro = false;
    fight.own({1002, 1001});
    const WarScenceLayer& war = fight.enter(400101, StageWar);
    EXPECT_TRUE(fight.player.sees("WarInterface")->child("introduction")) << "the field flashes before";
    fightFor(1);
    ASSERT_TRUE(war.m_isWarLocked);
    fight.player.touch(fight.player.sees("Panel_11")->worldBox().centre());
    fight.player.lift();
    EXPECT_FALSE(war.m_isWarLocked);
}

TEST_F(Battle, AConversationComesBeforeTheIntroduction) {
    account().m_skipStageIntro = false;
    fight.own({1002, 1001});
    fight.enter(400401, StageWar);
    EXPECT_TRUE(fight.player.sees("duihuayou")) << "the field flashes before";
    const Widget& screen = *fight.player.sees("WarInterface");
    // Each tap takes the conversation one line further, and the introduction may not show up in
    // between. The limit of ten keeps a conversation that never ends from hanging the test; the
    // last check then fails.
    for (int lines = 0; lines < 10 && fight.player.sees("duihuayou"); ++lines) {
        EXPECT_FALSE(screen.child("introduction"));
        fight.player.touch({360, 900});
        fight.player.lift();
        fightFor(0.1f);
    }
    EXPECT_TRUE(screen.child("introduction"));
}

// The field stands still while somebody casts, and so does the way onto it.
TEST_F(Battle, NobodyFightsBeforeItHasWalkedIn) {
    fight.own({1002, 0, 0, 1008, 0}, 40);
    fight.enter(400112, StageWar);
    fightFor(1);
    const Units own = fight.war->getOurHeroVector();
    // More blood than the casts can take in this time, so the battle cannot be won before the
    // other hero has arrived.
    for (BaseSprite* enemy : fight.war->getEnemyHeroVectorNoSpace()) enemy->m_bloodBar->m_hp = 1000000;
    int casts = 0;
    // Hero 0 gets full anger and the order to cast in every step, which stops the field again and
    // again while hero 3 is still walking in. The loop ends when hero 3 may act, or after 20 s.
    for (int i = 0; i < 200 && !own[3]->m_isCanAction; ++i) {
        own[0]->m_angerBar->addAngerWithNewHandFull();
        own[0]->playSkill(true);
        casts += own[0]->isPlayingMagicSkill();
        fightFor(0.1f);
    }
    // Counts the steps that were spent casting. Without some of them the walk would not have been
    // disturbed and the checks below would show nothing.
    EXPECT_GT(casts, 5);
    EXPECT_TRUE(own[3]->m_isCanAction);
    // Being allowed to act is not enough: it must also have come up into the field by then.
    EXPECT_GT(own[3]->position.y, 150);
}

TEST_F(Battle, TheLargeBossStaysAtTheTopAlsoWhenItIsStunnedOnItsWay) {
    fight.own({1002});
    // One monster, without the boss mark, on the first place. After the single second below it is
    // still on its way.
    fight.enter(stage([](auto& row) { row.checkpoint_monsters = "1506,0,1,1,5,1,1"; }), StageWar);
    fightFor(1);
    BaseSprite& dragon = *fight.war->getEnemyHeroVectorNoSpace()[0];
    // Stores an effect with just a kind and a time; the other fields keep their defaults. It hits
    // the dragon while it walks, and afterwards the dragon must still end within 9 of its height
    // of 1150.
    tables().skill_effect.store({.id = 1, .skill_effect_type = Stun, .skill_effect_time = 500});
    dragon.skillEffect(fight.war->getOurHeroVector()[0], 1, 99, {}, dragon.position, 0);
    fightFor(10);
    EXPECT_NEAR(dragon.position.y, 1150, 9);
}

TEST_F(Battle, TheStageAsksForTheMainTeamAsItIs) {
    fight.own({1002, 0, 1001, 0, 0});
    fight.enter(400101, StageWar);
    fightFor(0.2f);
    // Exactly one command: entering a stage tells the server the team and nothing else.
    ASSERT_EQ(fight.sent.size(), 1u);
    EXPECT_EQ(fight.sent[0].command, CP_REFRESH_TEAM);
    Cmd::Team team;
    team.ParseFromString(fight.sent[0].body);
    EXPECT_EQ((std::vector<int>{team.list().begin(), team.list().end()}), (std::vector{1002, 0, 1001, 0, 0}));
    // The empty places add nothing, so the capacity is the power of the two heroes alone.
    EXPECT_EQ(team.ftcapacity(),
              account().getHeroWarDataWithID(1002).power + account().getHeroWarDataWithID(1001).power);
}

// A mode fights with the line-up that was chosen for it, and that one is on show when it has lost.
TEST_F(Battle, EachModeHasATeamOfItsOwn) {
    fight.own({1002, 1001});
    LineUpData{"main", {"1002", "0", "0", "0", "0"}, 0}.Save();
    LineUpData{"tower", {"0", "1001", "0", "0", "0"}, 1}.Save();
    Settings::setNumber("rw02", 101);
    fight.enter(400101, StageWar, LineUpMode::Chapters);
    EXPECT_EQ(cardsOf(fight.war->getOurHeroVector()), (std::vector{1002, 0, 0, 0, 0}));
    fight.enter(405601, StageWar, LineUpMode::Tower);
    EXPECT_EQ(cardsOf(fight.war->getOurHeroVector()), (std::vector{0, 1001, 0, 0, 0}));
    fightFor(0.2f);
    // The last command belongs to the tower battle. It names 1002, although 1001 is the one who
    // fights there.
    Cmd::Team told;
    told.ParseFromString(fight.sent.back().body);
    EXPECT_EQ((std::vector<int>{told.list().begin(), told.list().end()}), (std::vector{1002, 0, 0, 0, 0}))
        << "the city's, always: the first, until one is chosen for it";
    fightFor(3);
    die(fight.war->getOurHeroVector());
    // This also ends at the screen of a defeat, so it does not need a report to the server.
    ASSERT_TRUE(fight.untilResult(10));
    fight.player.press("Button_140_3");
    fight.player.wait(0.5f);
    auto* editor = as<UiCamp>(QvCommon::getUiPtrByName("UiCamp"));
    ASSERT_TRUE(editor);
    // The editor opens with the tower's line-up, where 1001 has the second place, and not with the
    // main one.
    EXPECT_EQ(editor->getCamp()[1], "1001");
}

TEST_F(Battle, ATeamOfNobodyLosesAtOnce) {
    for (const bool win : {false, true}) {
        // The first battle's result would otherwise count as the second one's, and untilResult
        // would return at once.
        fight.sent.clear();
        // The empty side changes with each round: first the player has nobody and loses, then the
        // opponent has nobody and the player wins.
        fight.own({win ? 1002 : 0, 0, 0, 0, 0});
        fight.opponent({win ? 0 : 1006});
        fight.enter(0, ArenaWar);
        ASSERT_TRUE(fight.untilResult(10));
        EXPECT_EQ(sent<Cmd::ResultArena_Request>().result(), win);
    }
}

TEST_F(Battle, ThreeWavesFollowOneAnother) {
    fight.own({1002, 1001, 1028, 1008, 1018}, 30);
    fight.enter(stage([](auto& row) {
        row.checkpoint_resource = "map_0101.jpg,map_0201.jpg,map_0302.jpg";
        row.checkpoint_monsters = "1501,0,1,1,1,1,1";
        // The sixth field moves from 1 to 3 over the waves, so the place of the monster alone
        // tells which wave is on.
        row.checkpoint_monsters2 = "1502,0,1,1,1,2,1";
        row.checkpoint_monsters3 = "1507,0,1,1,1,3,1";
    }), StageWar);
    for (const std::vector<int>& wave :
         std::vector<std::vector<int>>{{1501, 0, 0, 0, 0}, {0, 1502, 0, 0, 0}, {0, 0, 1507, 0, 0}}) {
        // Waits up to 30 s until the wave's monsters are there and the lock is off. The monsters
        // alone would not do, as the battle can still be locked when they already stand on their
        // places.
        for (int i = 0; i < 300 && (fight.war->m_isWarLocked || cardsOf(fight.war->getEnemyHeroVector()) != wave); ++i)
            fightFor(0.1f);
        ASSERT_EQ(cardsOf(fight.war->getEnemyHeroVector()), wave);
        EXPECT_FALSE(fight.result());
        // A reference, because the value is set back to 0 further down. That way the 150 found in
        // the next wave comes from the way there and not from blows in this one.
        int& anger = fight.war->getOurHeroVector()[1]->m_angerBar->m_value;
        EXPECT_EQ(anger, wave[0] ? 0 : 150) << "the way to the next wave brings some";
        fightFor(3);
        EXPECT_LT(fight.war->getOurHeroVector()[0]->position.y, 900) << "they come in from below again";
        // True in the first wave alone, where the monster has index 0. The hero on the last place
        // dies there, which is the one loss that the report counts below.
        if (fight.war->getEnemyHeroVector()[0])
            die(fight.war->getOurHeroVector()[4] ? Units{fight.war->getOurHeroVector()[4]} : Units{});
        anger = 0;
        die(fight.war->getEnemyHeroVector());
    }
    ASSERT_TRUE(fight.untilResult());
    EXPECT_EQ(fight.result()->command, CP_TOWER_RESULT);
    const auto result = sent<Cmd::TowerResult_Request>();
    EXPECT_EQ(result.tid(), 499999);
    // Compare the 3 in the Results test, where nobody falls. The list still has five entries, so
    // the fallen hero is reported too.
    EXPECT_EQ(result.appraise(), 2) << "one has fallen";
    EXPECT_EQ(result.list_size(), 5);
    EXPECT_EQ(result.list(1).blood(), account().getHeroWarDataWithID(1001).hp);
}

// Whatever is under way when the last one falls must not hurt or hold anybody, and who is in the middle of a blow then
// sends nothing and nobody out any more.
TEST_F(Battle, BulletsAndSummonsEndWithTheWave) {
    // The slot is the skill to be caught in the middle; 0 means the cast that anger pays for,
    // which isAtIt recognizes by other states.
    const struct { int card, slot; } blows[] = {{1005, 3}, {1013, 2}, {1010, 3}, {1027, 0}, {1018, 1}};
    for (const auto& [card, slot] : blows) {
        SCOPED_TRACE(card);
        fight.own({card, 1008, 1012, 1024, 1029}, 60);
        fight.opponent({1004, 1005, 1006, 1012, 1024}, 60);
        fight.enter(0, RevoltWar);
        for (const Units& side : {fight.war->getOurHeroVector(), fight.war->getEnemyHeroVector()})
            for (BaseSprite* unit : side) unit->m_bloodBar->m_hp = unit->m_bloodBar->m_maximum = 1000000;
        const BaseSprite& hero = *fight.war->getOurHeroVector()[0];
        const auto isAtIt = [&] {
            return slot ? hero.m_actionState == BaseSprite::AttackPlaying && hero.m_curSkillIndex == slot
                        : hero.m_actionState == BaseSprite::Magic && hero.m_attackState == BaseSprite::Landed;
        };
        // Steps of 0.05 s, so that a short blow is not stepped over; it gives up after 50 s.
        for (int i = 0; i < 1000 && !isAtIt(); ++i) fightFor(0.05f);
        ASSERT_TRUE(isAtIt());
        die(fight.war->getEnemyHeroVectorNoSpace());
        fightFor(2);  // in slow motion, bullets fade for 1.5 s
        for (BaseSprite* unit : fight.war->getOurHeroVectorNoSpace()) EXPECT_FALSE(unit->m_isSummon);
        for (Node* node : fight.war->children()) {
            // Units are Box2dSprites as well. One that is not a BaseSprite is something that was
            // sent out and should have gone with the wave.
            const auto* flies = as<Box2dSprite>(node);
            EXPECT_TRUE(!flies || as<BaseSprite>(node)) << "something still flies";
        }
    }
}

TEST_F(Battle, TimeRunsOutOnceItReadsZero) {
    fight.own({1002}, 1);
    fight.opponent({1006}, 1);
    fight.enter(0, PrisonWar);
    // With this much blood neither side can fall in three minutes, so the clock alone decides.
    for (const Units& side : {fight.war->getOurHeroVector(), fight.war->getEnemyHeroVector()})
        side[0]->m_bloodBar->m_hp = side[0]->m_bloodBar->m_maximum = 100000000;
    EXPECT_EQ(fight.player.reads("BitmapLabel_25"), "3:00");
    // The battle's clock runs 1.2 times as fast as the player's time: 180 s on it pass in 150 s,
    // and 0.2 s are added to get past the edge.
    fightFor(0.2f + 180 / 1.2f);
    EXPECT_EQ(fight.player.reads("BitmapLabel_25"), "0:00");
    EXPECT_FALSE(fight.war->m_isWarLocked);
    fightFor(1);
    EXPECT_TRUE(fight.war->m_isWarLocked);
    ASSERT_TRUE(fight.untilResult(5));
    // The prison's report has 1 here for a victory and 0 for a defeat, so running out of time
    // counts as lost.
    EXPECT_EQ(sent<Cmd::TemplateIdx_Request>().tid(), 0);
}

TEST_F(Battle, TheWorldBossesDamageIsShownWithEveryBlow) {
    fight.own({1002});
    fight.enter(stage([](auto& row) { row.checkpoint_type = WorldBossStage; }), StageWar);
    fightFor(1);
    // Takes the blood straight from the bar, so the number to look for is known and does not
    // depend on the heroes' strength.
    fight.war->getEnemyHeroVectorNoSpace()[0]->m_bloodBar->attackBloodSub(77, false);
    EXPECT_TRUE(std::ranges::any_of(fight.war->children(), [](Node* node) {
        const auto* text = as<Text>(node);
        return text && text->text() == "77";
    }));
}

TEST_F(Battle, WhatMonstersDropFliesToTheCounter) {
    fight.own({1002, 1001});
    Cmd::EnterTower_Response rooms;
    Cmd::Monster& monster = *rooms.mutable_one()->add_list();
    // Seats count from 1 here, so these drops belong to the monster with index 1, which dies
    // first.
    monster.set_sit(2);
    for (const int item : {100101, 101002, 104001}) {
        Cmd::SimpleItem& drop = *monster.add_list();
        drop.set_tid(item);
        drop.set_num(5);
    }
    account().initCopyRoomDataFromNet(rooms);
    fight.enter(stage([](auto& row) { row.checkpoint_monsters = "1501,0,1,1,1,1,1;1502,0,1,1,1,2,1"; }), StageWar);
    fightFor(3);
    die({fight.war->getEnemyHeroVector()[1]});
    fightFor(4);
    EXPECT_EQ(fight.player.reads("BitmapLabel_27"), "3") << "one for each kind";
    // This one carries nothing, so the counter must stay. It stands at 3 for three kinds of item,
    // not at 15 for all the pieces.
    die({fight.war->getEnemyHeroVector()[0]});
    fightFor(4);
    EXPECT_EQ(fight.player.reads("BitmapLabel_27"), "3");
}

// --- The physics world

TEST_F(Battle, LinksIntoTheWorldEndWithWhatTheyMean) {
    fight.own({1002, 1001});
    fight.opponent({1006});
    fight.enter(0, RevoltWar);
    fightFor(1);
    const Units own = fight.war->getOurHeroVectorNoSpace();
    auto* world = Box2dWordManger::sharedBox2dWordManger();
    EXPECT_NE(own[0]->tag, own[1]->tag);
    // Two fixtures on the same body: one that is added here and the hero's own range.
    const Link<b2Fixture> mark = world->addSpriteToWorldWithCollision(own[0], own[1], 10),
                          range = own[0]->m_rangeFixture;
    ASSERT_TRUE(mark && range);
    // Removing one fixture may end the links to that one alone; the range on the same body has to
    // stay.
    Box2dWordManger::delFixture(mark);
    EXPECT_FALSE(mark);
    EXPECT_TRUE(range);
    // The body takes its remaining fixtures with it, so the link to the range ends although nobody
    // removed it by itself.
    Box2dWordManger::delBodyFixture(own[0]->m_body, 0);
    EXPECT_FALSE(own[0]->m_body || range);
    // A sprite without a body gets no fixture, and the call returns null.
    EXPECT_FALSE(world->addSpriteToWorldWithCollision(own[0], own[1], 10));
    ASSERT_TRUE(own[1]->m_body);
    // A plain pointer, which does not turn null like a link. After the world has been destroyed it
    // leads nowhere, and the two last calls get it just the same: they must return without using
    // it.
    b2Body* const gone = own[1]->m_body;
    Box2dWordManger::destroyInstance();
    EXPECT_FALSE(own[1]->m_body || own[1]->m_rangeFixture);
    Box2dWordManger::delBodyFixture(gone, 0);
    Box2dWordManger::deleteUserData(gone);
}

// --- Results

struct Case {
    const char* name;
    // The checkpoint type counts for StageWar alone, whose value is 0; the other kinds take no
    // stage and leave it at 0.
    int warType, checkpointType;
    bool win;
    int command;  // 0: none, the battle is left
};
class Results : public Battle, public testing::WithParamInterface<Case> {};

TEST_P(Results, EachKindOfBattleReportsItsOwn) {
    const Case& one = GetParam();
    // All three teams are set for every case, and each kind of battle picks the ones it needs.
    fight.own({1002, 0, 1001});
    fight.opponent({1006});
    fight.throneTeam({1005, 1012});
    account().m_uid = "me";
    fight.enter(one.warType ? 0 : stage([&](auto& row) { row.checkpoint_type = one.checkpointType; }), one.warType);
    fightFor(3);
    // Set by hand after the fighting, so that the report has a known number whatever the blows
    // have done.
    fight.war->m_worldBossDamage = 777;
    die(one.win ? fight.war->getEnemyHeroVector() : fight.war->getOurHeroVector());
    ASSERT_TRUE(fight.untilResult(20));
    ASSERT_EQ(fight.result() ? fight.result()->command : 0, one.command);
    // A defeat in the campaign or the tower sends nothing. The screen of the defeat has ended the
    // wait, and the player leaves without a reply.
    if (!one.command) {
        EXPECT_TRUE(fight.leaves());
        return;
    }
    switch (one.command) {
    case CP_RESULT_WORLDBOSS:
        EXPECT_EQ(sent<Cmd::Worldboss_Request>().damage(), 777);
        EXPECT_EQ(sent<Cmd::Worldboss_Request>().uid(), "me");
        break;
    case CP_RESULT_DEVIL:
    case CP_RESULT_ARENA:
        EXPECT_EQ(sent<Cmd::ResultArena_Request>().result(), one.win);
        // The arena names the opponent and lists the two own heroes, though the line-up has a gap
        // between them. The throne names the player and lists nobody.
        EXPECT_EQ(sent<Cmd::ResultArena_Request>().uid(), one.command == CP_RESULT_ARENA ? "rival" : "me");
        EXPECT_EQ(sent<Cmd::ResultArena_Request>().list_size(), one.command == CP_RESULT_ARENA ? 2 : 0);
        break;
    case CP_RESULT_LEVEL:
    case CP_TOWER_RESULT:
        EXPECT_EQ(sent<Cmd::TowerResult_Request>().appraise(), 3);
        break;
    default: EXPECT_EQ(sent<Cmd::TemplateIdx_Request>().tid(), one.win);
    }
    // A lost connection costs no result, and the reply ends the battle.
    const int command = one.command;
    fight.player.cutSocket();
    fightFor(0.5f);
    // Emptied after the cut, so that a result found below can only be the one sent again over the
    // new connection.
    fight.sent.clear();
    fight.player.press("Button_qd_0_0");
    fightFor(1);
    ASSERT_TRUE(fight.result());
    // One type of reply serves each command, because a message with no field set has no bytes in
    // its body.
    fight.reply(command, Cmd::TowerResult_Response());
    EXPECT_TRUE(fight.leaves());
}

// The names become part of the test names, so they must differ and consist of letters and digits.
INSTANTIATE_TEST_SUITE_P(All, Results,
                         testing::Values(Case{"Campaign", StageWar, NormalStage, true, CP_TOWER_RESULT},
                                         Case{"CampaignLost", StageWar, NormalStage, false, 0},
                                         Case{"Tower", StageWar, TowerStage, true, CP_RESULT_LEVEL},
                                         Case{"TowerLost", StageWar, TowerStage, false, 0},
                                         Case{"WorldBossLost", StageWar, WorldBossStage, false, CP_RESULT_WORLDBOSS},
                                         Case{"Throne", StageWar, ThroneStage, true, CP_RESULT_DEVIL},
                                         Case{"ThroneLost", StageWar, ThroneStage, false, CP_RESULT_DEVIL},
                                         Case{"Arena", ArenaWar, 0, true, CP_RESULT_ARENA},
                                         Case{"ArenaLost", ArenaWar, 0, false, CP_RESULT_ARENA},
                                         Case{"Prison", PrisonWar, 0, true, CP_RESULT_PRISON},
                                         Case{"Revolt", RevoltWar, 0, false, CP_REVOLT_RESULT}),
                         [](const auto& info) { return info.param.name; });

TEST_F(Battle, AResultWithoutAnAnswerIsToldAgainOrGivenUp) {
    for (const bool isRefused : {false, true}) {
        SCOPED_TRACE(isRefused ? "refused" : "silence");
        fight.own({1002});
        fight.opponent({1006});
        fight.enter(0, ArenaWar);
        fightFor(3);
        die(fight.war->getEnemyHeroVector());
        ASSERT_TRUE(fight.untilResult());
        // The pause button is hidden while the result waits for its answer. In the refused round
        // it can be pressed again once the message has been closed.
        EXPECT_FALSE(fight.player.sees("Button_2"));
        if (isRefused) {
            // A status other than 0 refuses the result. The player closes the message and leaves
            // through the pause screen, without a result that counted.
            fight.reply(CP_RESULT_ARENA, Cmd::ArenaInfo(), 106);
            fightFor(0.3f);
            fight.player.press("btn_ok");
            fight.player.press("Button_2");
            fight.player.press("Button_tc");
            fightFor(0.5f);
            EXPECT_FALSE(fight.war);
        } else {
            // Long enough without an answer for the button that connects again to appear. The old
            // result is removed first, so the check below sees the repeated one.
            fightFor(6);
            fight.sent.clear();
            fight.player.press("Button_qd_0_0");  // connects again
            fightFor(1);
            ASSERT_TRUE(fight.result());
            fight.reply(CP_RESULT_ARENA, Cmd::ArenaInfo());
            EXPECT_TRUE(fight.leaves());
        }
        // The result that was told again is still stored here and would end the wait of the next
        // round at once.
        fight.sent.clear();
    }
}

// --- The player's hand

struct Control : Battle {
    BaseSprite* hero = nullptr;
    BaseSprite* enemy = nullptr;
    void SetUp() override {
        fight.own({1002, 1001});
        fight.enter(stage([](auto& row) { row.checkpoint_monsters = "1501,0,1,1,1,1,1;1502,0,1,1,1,2,1"; }), StageWar);
        fightFor(3);
        hero = fight.war->getOurHeroVector()[0];
        enemy = fight.war->getEnemyHeroVector()[1];
        // Blows in the background cannot kill anybody with this much blood, so a unit falls only
        // where a test says so.
        for (const Units& side : {fight.war->getOurHeroVector(), fight.war->getEnemyHeroVector()})
            for (BaseSprite* unit : side)
                if (unit) unit->m_bloodBar->m_hp = unit->m_bloodBar->m_maximum = 1000000;
    }
    // The position is at the feet; 60 above it a touch meets the body.
    static Point body(BaseSprite* unit) { return unit->position + Point{0, 60}; }
    void dragFrom(BaseSprite* unit, Point to) {
        fight.player.touch(body(unit));
        fight.player.drag(to);
        fight.player.lift();
    }
};

TEST_F(Control, AHeroGoesWhereItIsDragged) {
    const Point goal{200, 250};
    dragFrom(hero, goal);
    EXPECT_EQ(hero->m_attackTarget, nullptr);
    // Gives the hero 6 s for the way and stops as soon as it is within 15 of the goal.
    for (int i = 0; i < 60 && hero->position.distance(goal) >= 15; ++i) fightFor(0.1f);
    EXPECT_LT(hero->position.distance(goal), 15);
    // Short steps, while it moves, too: they end 80 or more from its middle.
    const struct { Point from, to; bool isStep; } drags[] = {
        {{0, 60}, {0, 160}, true},   {{0, 60}, {0, -40}, true},   {{0, 60}, {-100, 60}, true},
        {{0, 60}, {100, 60}, true}, {{0, 150}, {0, 175}, true}, {{0, 5}, {0, 130}, false},
    };
    // What counts is where the finger ends, not how far it went. From 150 to 175 it moves 25 but
    // ends 115 above the body's 60, which is a step; from 5 to 130 it moves 125 but ends just 70
    // above it, so the old goal stays.
    for (const auto& [from, to, isStep] : drags) {
        const Point place = hero->position + to, before = hero->m_moveToPoint;
        fight.player.touch(hero->position + from);
        fight.player.drag(place, 0);
        fight.player.lift();
        EXPECT_LT(hero->m_moveToPoint.distance(isStep ? place : before), 1) << to.x << " " << to.y;
    }
    // A second tap sends whoever was picked.
    fight.player.touch(body(hero));
    fight.player.lift();
    // The first tap just picks the hero, this one sends it. The goal at x = 600 is then the mark
    // for the checks that follow: none of those touches may change it.
    fight.player.touch({600, 300});
    fight.player.lift();
    EXPECT_NEAR(hero->m_moveToPoint.x, 600, 1);
    fight.player.touch(body(hero));
    fightFor(0.7f);
    fight.player.lift();
    EXPECT_NEAR(hero->m_moveToPoint.x, 600, 1) << "picked, it has run on under the finger";
    for (const char* name : {"Panel_11", "Image_30", "Image_30_1"}) {  // what stands before the field is not the field
        fight.player.touch(fight.player.sees(name)->worldBox().centre());
        fight.player.lift();
        EXPECT_NEAR(hero->m_moveToPoint.x, 600, 1) << name;
    }
}

TEST_F(Control, AHeroAttacksWhomItIsDraggedTo) {
    // The first element needs get(), as the list takes a single type and enemy is a plain pointer.
    for (BaseSprite* other : {fight.war->getEnemyHeroVector()[0].get(), enemy})
        for (const float height : {30.f, other->m_headPoint.y * 0.8f}) {  // its feet, its face
            dragFrom(hero, other->position + Point{0, height});
            fightFor(0.2f);
            EXPECT_EQ(hero->m_attackTarget, other) << height;
        }
    // A touch on the hero's own face with no drag picks it and must not take away its target,
    // which is still the last one of the loop.
    fight.player.touch(hero->position + Point{0, hero->m_headPoint.y * 0.9f});
    fight.player.lift();
    EXPECT_EQ(hero->m_attackTarget, enemy) << "picked, it goes on";
    BaseSprite* const close = fight.war->getEnemyHeroVector()[0];
    // The physics world counts 32 pixels as one unit. Body and sprite are moved together, so that
    // both agree on the place. The drag then ends 165 above the hero's feet, where hero and enemy
    // overlap.
    close->m_body->SetTransform({hero->position.x / 32, (hero->position.y + 125) / 32}, 0);
    close->position = hero->position + Point{0, 125};
    dragFrom(hero, close->position + Point{0, 40});
    EXPECT_EQ(hero->m_attackTarget, close) << "it stands where the hero's own head is";
}

// A narrow phone shows less than the field, a wide one more.
TEST(Touches, MeanWhatIsSeenThere) {
    for (const float width : {576.f, 800.f}) {
        Fight fight(1, {width, 1280});
        fight.own({1002});
        fight.enter(400101, StageWar);
        fight.player.wait(3);
        const BaseSprite& hero = *fight.war->getOurHeroVector()[0];
        const Point goal{450, 300};
        // Touches are given in the coordinates of the view, which differ from those of the field
        // at these widths, so the hero's place is converted first.
        fight.player.touch(hero.toWorld({0, 60}));
        fight.player.drag(goal);
        fight.player.lift();
        // The goal is stored in the field's coordinates and has to be converted back before it can
        // be compared with the finger.
        EXPECT_LT(fight.war->toWorld(hero.m_moveToPoint).distance(goal), 1) << width;
        fight.player.press("Button_2");
        EXPECT_EQ(fight.player.sees("GamePause")->worldBox().centre().x, width / 2);
    }
}

TEST(Touches, SendNobodyOutOfANarrowView) {
    Fight fight(1, {576, 1280});
    fight.own({1002});
    // Stores the changed stage itself, since the helper for that belongs to the Battle fixture.
    for (const char* enemy : {"1501,0,1,1,5,1,1", "1506,1,1,1,5,1,1"}) {  // the dragon leaves less of the field
        auto stage = tables().getConfigtab_checkpoints_sysDataST(400101);
        stage.id = 499999;
        stage.checkpoint_monsters = enemy;
        tables().checkpoints_sys.store(stage);
        fight.enter(stage.id, StageWar);
        fight.player.wait(3);
        const Box field = fight.war->getOurHeroVector()[0]->m_warRect;
        // Of the 720 that the field is wide, a window of 576 cuts (720 - 576) / 2 = 72 from each
        // side and shows 72 to 648. With 60 more on either side for the hero's width, it may stand
        // between 132 and 588.
        EXPECT_GE(field.x, 72 + 60);
        EXPECT_LE(field.x + field.width, 648 - 60) << enemy;
    }
}

TEST_F(Battle, TheLockedAutomaticFightSaysWhy) {
    // The last number is the id of the text that is shown: ordinary stages and type 11 give one
    // reason, the tower and the prison another.
    const struct { int warType, stageType, text; } cases[] = {
        {StageWar, NormalStage, 10388}, {StageWar, 11, 10388}, {StageWar, TowerStage, 10387}, {PrisonWar, 0, 10387}};
    for (const auto& [warType, stageType, text] : cases) {
        SCOPED_TRACE(formatted("%d %d", warType, stageType));
        fight.own({1002});
        fight.opponent({1006});
        fight.enter(warType ? 0 : stage([&](auto& row) { row.checkpoint_type = stageType; }), warType);
        fightFor(0.3f);
        // Remembered because these battles do not all begin with the same setting; the press may
        // not change it, whichever it is.
        const bool before = fight.war->m_isAutoFight;
        fight.player.press("Button_18");
        EXPECT_EQ(fight.war->m_isAutoFight, before);
        EXPECT_EQ(fight.player.reads("Label_txt"), words(text));
        // The image stands for the switched-off state, so it must be missing exactly when the
        // automatic fight is on.
        EXPECT_EQ(!fight.player.sees("Image_43"), before) << "it is on, though nobody may switch it";
    }
}

TEST_F(Control, AutomaticFightTakesNoOrders) {
    fight.war->m_isAutoFight = true;
    BaseSprite* const before = hero->m_attackTarget;
    dragFrom(hero, {120, 250});
    // A drag to open ground otherwise clears the target, as in AHeroGoesWhereItIsDragged, so an
    // unchanged one shows that the order was not taken.
    EXPECT_EQ(hero->m_attackTarget, before);
}

TEST_F(Control, NothingMovesWhileTheBattleIsPaused) {
    fight.player.press("Button_2");
    // Read after the press, so that nothing that happens before the pause can spoil the
    // comparison.
    const std::string before = fight.course(), time = fight.player.reads("BitmapLabel_25");
    fightFor(5);
    EXPECT_EQ(fight.course(), before);
    EXPECT_EQ(fight.player.reads("BitmapLabel_25"), time);
    fight.player.press("Button_jx");
    fightFor(2);
    EXPECT_NE(fight.course(), before);
}

TEST_F(Control, TheCutInFreezesAllButTheCaster) {
    hero->m_angerBar->m_value = 100000;
    hero->playSkill(true);
    ASSERT_TRUE(hero->isPlayingMagicSkill());
    fightFor(0.3f);
    // The field and the enemy's figure stand still while the caster's own figure moves on;
    // otherwise its skill could never end and release them.
    EXPECT_TRUE(fight.war->paused);
    EXPECT_TRUE(enemy->m_armature->paused);
    EXPECT_FALSE(hero->m_armature->paused);
    // Paused by the player meanwhile, the battle waits for the caster.
    fight.player.press("Button_2");
    // Longer than the rest of the cast needs, as the 2 s after the pause show. That the skill is
    // still under way therefore means that the pause held the caster as well.
    fightFor(3);
    EXPECT_TRUE(hero->isPlayingMagicSkill());
    fight.player.press("Button_jx");
    fightFor(2);
    EXPECT_FALSE(fight.war->paused);
    EXPECT_FALSE(enemy->m_armature->paused);
    // Not when somebody else has won it.
    hero->m_angerBar->m_value = 100000;
    hero->playSkill(true);
    // The battle is decided in the middle of the cast. Pausing and going on must then not stop it
    // for good: the result still has to come.
    die(fight.war->getEnemyHeroVector());
    ASSERT_TRUE(hero->isPlayingMagicSkill());
    fight.player.press("Button_2");
    fight.player.press("Button_jx");
    EXPECT_TRUE(fight.untilResult(20));
}

// A poison works on while the others are frozen.
TEST_F(Control, ACasterWhoDiesInItsCutInFreesTheOthers) {
    hero->m_angerBar->m_value = 100000;
    hero->playSkill(true);
    fightFor(0.2f);
    // Dies before its skill is over, so the end of the freeze must come from the death and not
    // from the end of the cast.
    hero->warBloodEmpty();
    fightFor(0.2f);
    EXPECT_FALSE(fight.war->paused);
}

// Two cast at once: the first one kills while the field still stands still for the second.
TEST_F(Control, WhoDiesInItsDashDuringACutInFades) {
    // The dash is made and run by hand, which puts the enemy in the middle of it at a known
    // moment, just before the hero's cast freezes the field.
    SkillAction* const dash = SkillAction::createWithID(201022);
    dash->setSkillData(enemy, fight.war, 1);
    dash->runSkill(hero);
    fightFor(0.05f);
    hero->m_angerBar->m_value = 100000;
    hero->playSkill(true);
    ASSERT_TRUE(enemy->paused);
    // The link turns null when the enemy is really removed, which the plain pointer could not
    // show.
    const Link<BaseSprite> dead = enemy;
    // Makes the dash one of the enemy's own skills, so that dying finds it there and has to deal
    // with it while the field is frozen.
    enemy->m_skillActions[0] = dash;
    enemy->warBloodEmpty();
    fightFor(6);
    EXPECT_FALSE(dead) << "it stands there as it died";
}

TEST_F(Control, SpeedNeedsALevelAndLastsForTheRun) {
    // One level below the limit: the button does nothing. From level 7 on it switches between the
    // speeds 1 and 2.
    account().setUserLeve(6);
    fight.player.press("Button_37");
    EXPECT_EQ(QvCommon::Instance()->getWarSpeed(), 1);
    account().setUserLeve(7);
    const auto secondsIn = [&](float seconds) {
        // Cuts off the minute and its colon, so 2:56 reads 56. The measured spans must therefore
        // stay within one minute, as 24 and 15 seconds from about 2:56 on do.
        const auto left = [&] { return std::atoi(fight.player.reads("BitmapLabel_25").substr(2).c_str()); };
        const int before = left();
        fightFor(seconds);
        return before - left();
    };
    EXPECT_NEAR(secondsIn(20), 24, 1);
    fight.player.press("Button_37");
    EXPECT_EQ(QvCommon::Instance()->getWarSpeed(), 2);
    // Speed 2 is not twice speed 1: the clock goes 1.5 seconds for each of the player's, against
    // 1.2 before.
    EXPECT_NEAR(secondsIn(10), 15, 1);
    // Set back because the speed lives in QvCommon, which the end of a Fight does not reset; later
    // tests in the same process would run faster.
    fight.player.press("Button_37");
    EXPECT_EQ(QvCommon::Instance()->getWarSpeed(), 1);
}

TEST_F(Control, ABattleLeavesNothingBehind) {
    // Takes down the battle that SetUp began, so that the count below has no battle in it.
    Stage::show(make<Scene>());
    fight.player.wait(0.2f);
    const int before = Player::livingNodes();
    // Two rounds, and both must come back to the same number, so neither a first battle nor a
    // repeated one may keep nodes alive.
    for (int i = 0; i < 2; ++i) {
        fight.enter(400101, StageWar);
        fightFor(12);
        Stage::show(make<Scene>());
        fight.player.wait(0.2f);
        EXPECT_EQ(Player::livingNodes(), before);
        EXPECT_FALSE(fight.war);
    }
}

}  // namespace
