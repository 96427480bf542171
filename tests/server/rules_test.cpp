// What one player does.
#include "tests/server/Rules.h"

#include <fstream>
#include <numeric>
#include <random>

namespace {

// A finished fight stays answerable: the same result sent again gets the same bytes back and books
// nothing, as a client that lost the connection cannot know whether it was heard. A result that
// differs, here 2 stars instead of 3, is refused.
TEST_F(Rules, AWonStagePaysOnce) {
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    const auto first = ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400101));
    EXPECT_GT(first.gold(), 0);
    EXPECT_EQ(first.hlist_size(), 2);
    const std::string kept = account().SerializeAsString();
    const auto again = ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400101));
    EXPECT_EQ(again.SerializeAsString(), first.SerializeAsString()) << "after a reconnection";
    EXPECT_EQ(account().SerializeAsString(), kept);
    auto other = won(400101);
    other.set_appraise(2);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, other, BadResult);
}

TEST_F(Rules, AResultMustFitTheFight) {
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400102, NotYetOpen);
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    auto stranger = won(400101);
    // Hero 1030 is not owned. The refused results leave the entered fight open, so the right one
    // is still taken afterwards.
    stranger.add_list()->set_hid(1030);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, stranger, BadResult);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400102), BadResult);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400101));
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400102);
}

std::string draw(Cmd::Tavern_Request::TavernModle way) {
    return bytesOf<Cmd::Tavern_Request>([&](auto& request) { request.set_modle(way); });
}
std::string strengthen(int piece, int type) {
    return bytesOf<Cmd::IntensifyItem_Request>([&](auto& request) { request.set_tid(piece), request.set_type(type); });
}
std::string sell(int item, int count) {
    return bytesOf<Cmd::SellItem_Request>([&](auto& request) {
        request.add_list()->set_tid(item);
        request.mutable_list(0)->set_num(count);
    });
}

// Each is used until it is refused: for want of money, of which there is just enough, or because the day's uses are over.
TEST_F(Rules, PricesRiseAndEnd) {
    // The prices are what the uses cost in turn, and end is the status of the use after the last.
    // A negative price is money received. The balance named by money is the one that is filled and
    // watched.
    const struct {
        const char* what;
        int command;
        std::string request;
        Balance money;
        std::vector<int> prices;
        int end;
    } cases[] = {
        {"energy", CP_TAKE_ENERGY, "", Diamonds, {0, 0, 50, 50, 100, 100, 200, 200}, NoDiamonds},
        {"alchemy", CP_GOLD_ALCHEMY, "", Diamonds, {0, 0, 10, 10, 20, 20, 30}, NoDiamonds},
        {"stage", CP_TOWER_RESET, number(400101), Diamonds, {0, 50, 50, 100}, NoDiamonds},
        {"special copy", CP_TOWER_RESET, number(406801), Diamonds, {50}, UsedUp},
        {"tower", CP_RESET_PATA, "", Diamonds, {0}, UsedUp},
        {"arena", CP_RESET_ARENA, "", Diamonds, {0, 50, 50}, NoDiamonds},
        {"boss", CP_RESET_WORLDBOSS, "", Diamonds, {50}, UsedUp},
        {"throne", CP_RESET_DEVIL, "", Diamonds, {50}, UsedUp},
        {"market", CP_REFRESH_MARKET, number(0), Diamonds, {20, 20, 40, 40, 60}, NoDiamonds},
        {"arena shop", CP_REFRESH_MARKET, number(2), Honour, {20, 20, 40}, NoBalance},
        {"gold draw", CP_TAVERN_ITEM, draw(Cmd::Tavern_Request::ONE_BRONZE), Gold, {2000, 2000}, NoGold},
        {"ten gold draws", CP_TAVERN_ITEM, draw(Cmd::Tavern_Request::TEN_BRONZE), Gold, {18000}, NoGold},
        {"diamond draw", CP_TAVERN_ITEM, draw(Cmd::Tavern_Request::ONE_SILVER), Diamonds, {100}, NoDiamonds},
        {"star", CP_STAR_HERO, number(1001), Gold, {1000, 5000, 20000, 60000}, NotYetOpen},
        {"quality", CP_QUALITY_HERO, number(1001), Gold, {500}, NotYetOpen},
        {"one level of a piece", CP_INTENSIFY_ITEM, strengthen(1000001, 0), Gold, {100}, NoGold},
        {"a piece to its cap", CP_INTENSIFY_ITEM, strengthen(1000001, 1), Gold, {500}, NotYetOpen},
        {"sale", CP_SELL_ITEM, sell(100104, 2), Gold, {-1000, -1000}, NotYours},
    };
    change([](Account& me) {
        // Material for the cases that need more than money. Of 100104 there are 4: two sales of 2
        // go through and the third is refused with NotYours.
        Holdings(me).give({{101001, 320}, {104001, 20}, {100104, 4}}, nullptr);
        Holdings(me).hero(1001).set_level(5);
    });
    ask<Cmd::Role>(CP_LOAD_ROLE);  // the day has begun
    // A copy and not a reference: each case starts from it again, so no use in an earlier case
    // raises the price of a later one.
    const Account before = account();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        change([&](Account& me) {
            me = before;
            me.set_balances(Gold, 0), me.set_balances(Diamonds, 0);
            // The sum of the prices to the last coin: energy gets 0+0+50+50+100+100+200+200 = 700,
            // so the ninth use finds nothing left. The sales add up to -2000 and so begin with 0.
            Holdings(me).earn(one.money, std::max(0, std::accumulate(one.prices.begin(), one.prices.end(), 0)));
        });
        std::vector<int> paid;
        for (size_t i = 0; i < one.prices.size(); ++i) {
            // A reset with nothing used is refused as NothingToReset, so something is used up
            // before each call. The balance is read after that, to count the price of the call
            // alone.
            useSome();
            const int held = account().balances(one.money);
            EXPECT_EQ(m_game.answer(m_uid, one.command, one.request).status, 0);
            paid.push_back(held - account().balances(one.money));
        }
        EXPECT_EQ(paid, one.prices);
        useSome();
        const std::string kept = saved();
        EXPECT_EQ(m_game.answer(m_uid, one.command, one.request).status, one.end);
        EXPECT_TRUE(saved() == kept) << "a refusal changes nothing";
    }
}

TEST_F(Rules, NobodyPaysForAResetOfNothing) {
    change([](Account& me) { Holdings(me).earn(Diamonds, 5000); });
    ask<Cmd::Role>(CP_LOAD_ROLE);
    const std::pair<int, std::string> resets[] = {{CP_TOWER_RESET, number(400101)}, {CP_TOWER_RESET, number(406801)},
                                                  {CP_RESET_PATA, ""}, {CP_RESET_ARENA, ""}, {CP_RESET_WORLDBOSS, ""}, {CP_RESET_DEVIL, ""}};
    const std::string kept = saved();
    for (const auto& [command, request] : resets)
        EXPECT_EQ(m_game.answer(m_uid, command, request).status, NothingToReset) << command;
    EXPECT_TRUE(saved() == kept);
}

TEST_F(Rules, WhatLiesInUnopenedBoxesOfTheTowerComesByMail) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    // Standing on 405604 means that three floors are passed. The box of 405602 is open already,
    // which leaves those of 405601 and 405603 to be paid out by the reset.
    change([](Account& me) { me.set_tower_floor(405604), me.add_tower_boxes(405602); });
    const int mails = account().mails_size();
    ask<Cmd::ResetArena_Response>(CP_RESET_PATA);
    ASSERT_EQ(account().mails_size(), mails + 1);
    EXPECT_EQ(account().mails(mails).attached(0).count(), 25 + 35) << "coins of the first and the third floor";
}

// Each is used as often as a day allows, then refused, then reset and used once more. The day's task stays done.
TEST_F(Rules, AResetGivesBackWhatItCosts) {
    change([](Account& me) {
        me.set_level(30);
        me.set_energy(5000);
        me.set_tower_floor(405602);
        Holdings(me).earn(Diamonds, 5000);
    });
    const auto status = [&](int command, const std::string& request) { return m_game.answer(m_uid, command, request).status; };
    const auto fight = [&](int stage) {
        const int entered = status(CP_TOWER_ENTER, number(stage));
        if (entered == 0) ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(stage));
        return entered;
    };
    // Asked once for all seven entries. No result is reported against him, so he stays on offer.
    const std::string opponent = text(ask<Cmd::ArenaRole_List>(CP_LOAD_ARENAROLE).list(0).uid());
    // allowed is the number of uses in a day, reset the command that gives them back, again the
    // refusal when they are spent, and task the daily task they fulfil, with 0 for none.
    const struct {
        const char* what;
        int allowed, reset;
        std::string request;
        int again, task;
        std::function<int()> use;
    } cases[] = {
        {"arena", 5, CP_RESET_ARENA, "", UsedUp, 16111, [&] { return status(CP_ENTER_ARENA, opponent); }},
        {"boss", 1, CP_RESET_WORLDBOSS, "", UsedUp, 0, [&] { return status(CP_ENTER_WORLDBOSS, ""); }},
        {"stage", 10, CP_TOWER_RESET, number(400101), UsedUp, 16101, [&] { return fight(400101); }},
        {"special copy", 2, CP_TOWER_RESET, number(406801), UsedUp, 16107, [&] { return fight(406801); }},
        {"box of the tower", 1, CP_RESET_PATA, "", DoneAlready, 0, [&] {
            // The floor is set again before each use, because the reset concerns the climb as well
            // as the box: the box of 405601 can be opened only by somebody who is past that floor.
            change([](Account& me) { me.set_tower_floor(405602); });
            return status(CP_BOX_LEVEL, number(405601));
        }},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        for (int i = 0; i < one.allowed; ++i) EXPECT_EQ(one.use(), 0) << i;
        EXPECT_EQ(one.use(), one.again);
        EXPECT_EQ(status(one.reset, one.request), 0);
        // The task is claimed after the reset, so a reset that also wiped the day's progress would
        // be caught. Where there is no task, both sides are 0.
        EXPECT_EQ(one.task ? status(CP_TAKE_TASK, number(one.task)) : 0, 0);
        EXPECT_EQ(one.use(), 0);
    }
}

// Whatever was bought and refreshed: the next day asks for the first price again.
TEST_F(Rules, EveryDayBeginsWithTheFirstPrice) {
    change([](Account& me) { Holdings(me).earn(Diamonds, 100'000); });
    const std::pair<int, std::string> uses[] = {
        {CP_TAKE_ENERGY, ""}, {CP_GOLD_ALCHEMY, ""}, {CP_TOWER_RESET, number(400101)}, {CP_TOWER_RESET, number(406801)},
        {CP_RESET_PATA, ""}, {CP_RESET_ARENA, ""}, {CP_RESET_WORLDBOSS, ""}, {CP_RESET_DEVIL, ""}, {CP_REFRESH_MARKET, number(0)}};
    // Goes once through the list and writes each price after its command, or that it was refused,
    // so a whole round is one string that can be compared with another.
    const auto prices = [&] {
        std::string all;
        for (const auto& [command, request] : uses) {
            useSome();
            const int held = account().balances(Diamonds);
            const int status = m_game.answer(m_uid, command, request).status;
            all += std::to_string(command) + (status ? ":refused " : ":" + std::to_string(held - account().balances(Diamonds)) + " ");
        }
        return all;
    };
    const std::string first = prices();
    // Each further round is dearer or refused somewhere: the tower, for one, can be reset just
    // once a day.
    for (int i = 0; i < 4; ++i) EXPECT_NE(prices(), first);
    m_now += 24 * 3600;
    EXPECT_EQ(prices(), first);

    std::string inARow;
    // Days that pass before each login. The first login counts 1, the next two days make it 2 and
    // 3, and a gap of 2 days starts again at 1.
    for (const int days : {0, 1, 1, 2}) {
        m_now += days * 24 * 3600;
        ask<Cmd::Role>(CP_LOAD_ROLE);
        inARow += std::to_string(ask<Cmd::RoleStatus>(CP_LOAD_STATUS).ongologin());
    }
    EXPECT_EQ(inARow, "1231") << "a day was missed";
}

TEST_F(Rules, AWorseWinTakesNothingAway) {
    const auto stage = tables().getConfigtab_checkpoints_sysDataST(400101);
    const Account before = account();
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    const auto first = ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400101));
    // The levels gained feed the energy check below: 2 of them give back 10 against what the stage
    // cost.
    const int levels = first.mclv() - before.level();
    EXPECT_GT(levels, 0);
    EXPECT_EQ(first.engery(), before.energy() - stage.energy_expend + 5 * levels) << "each level brings some";
    for (const auto& [item, times] : pairsOf(stage.first_blood_drop)) {
        const auto count = [&](const Account& who) { return who.items().contains(item) ? who.items().at(item) : 0; };
        // At least, not exactly: the ordinary drops may hold the same item.
        EXPECT_GE(count(account()), count(before) + times) << item;
    }
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    auto worse = won(400101);
    worse.set_appraise(1);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, worse);
    EXPECT_EQ(account().stages().at(400101).stars(), 3);

    change([](Account& me) { me.set_level(30); });
    // The weaker blow comes second. The damage kept has to be the better of the two, neither the
    // last (500) nor the sum (1500).
    for (const int damage : {1000, 500}) {
        ask<Cmd::EnterArena_Response>(CP_ENTER_WORLDBOSS);
        Cmd::Worldboss_Request hurt;
        hurt.set_damage(damage);
        hurt.add_list()->set_hid(1001);
        ask<Cmd::Worldboss_Response>(CP_RESULT_WORLDBOSS, hurt);
        m_now += 300;
    }
    EXPECT_EQ(ask<Cmd::WorldBossRole>(CP_LOAD_WORLDBOSS).damage(), 1000);

    // The best floor is set far above the one that is won next, so a result that simply overwrote
    // it would show.
    change([](Account& me) { me.set_tower_best(405610); });
    ask<Cmd::EnterTower_Response>(CP_ENTER_LEVEL);
    ask<Cmd::TowerResult_Response>(CP_RESULT_LEVEL, won(405601));
    EXPECT_EQ(ask<Cmd::PataInfo>(CP_LOAD_PATA).maxlevel(), 405610);
}

TEST_F(Rules, AGiftIsAsLargeAsItsRowSays) {
    m_now = 1'699'920'000 + 12 * 3600 + 1800;  // lunch
    ask<Cmd::Role>(CP_LOAD_ROLE);
    const int energy = account().energy();
    EXPECT_EQ(ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 16112).engery(), energy + 30);
    for (const auto& [vip, diamonds] : {std::pair(0, 15), {1, 30}}) {  // the fifth day doubles from VIP 1 on
        // Four signed days make this the fifth, and clearing signed_today lets the second round
        // sign on the same day.
        change([&](Account& me) { me.set_vip(vip), me.set_signed_days(4), me.set_signed_today(false); });
        EXPECT_EQ(ask<Cmd::Sign_Response>(CP_SIGN).token(), diamonds);
    }
    change([](Account& me) { Holdings(me).earn(Gold, 100'000); });
    const auto base = tables().getConfigtab_lottery_baseDataST(600001);
    const auto extra = [&] { return Holdings(const_cast<Account&>(account())).stack(base.fix_reward_id); };
    // Starting from none, the stack after the draws is what the draws brought. Ten of them add the
    // fixed reward ten times, and a prize of the same kind may come on top.
    change([&](Account& me) { me.mutable_items()->erase(base.fix_reward_id); });
    const Answer drawn = m_game.answer(m_uid, CP_TAVERN_ITEM, draw(Cmd::Tavern_Request::TEN_BRONZE));
    EXPECT_EQ(drawn.status, 0);
    EXPECT_GE(extra(), 10 * base.fix_reward_num);
}

// Three levels are three steps of the task, a quality opens its skill, and a sold piece brings back a tenth.
TEST_F(Rules, GrowthCountsLevelByLevel) {
    change([](Account& me) {
        me.set_level(20);
        Holdings own(me);
        own.give({{104001, 2}, {300001, 1}}, nullptr);
        own.earn(Gold, 100'000);
        own.hero(1001).set_level(10);
    });
    // Looked up on each call instead of kept, because a request may move the heroes in memory. He
    // has to be owned, as the result of find is used without a check.
    const auto hero = [&]() -> const Cmd::Hero& { return *std::ranges::find(account().heroes(), 1001, &Cmd::Hero::id); };
    EXPECT_EQ(hero().list(1).level(), 0);
    ask<Cmd::BuHero>(CP_QUALITY_HERO, 1001);
    EXPECT_EQ(hero().list(1).level(), 1);
    Cmd::HeroSkill_Request skill;
    skill.set_hid(1001);
    skill.set_skillid(hero().list(0).tid());
    skill.set_count(3);
    ask<Cmd::BuHero>(CP_SKILL_HERO, skill);
    const int piece = account().pieces(account().pieces_size() - 1).id();
    EXPECT_EQ(m_game.answer(m_uid, CP_INTENSIFY_ITEM, strengthen(piece, 1)).status, 0);
    const int level = account().pieces(account().pieces_size() - 1).level();
    EXPECT_GT(level, 10);
    std::map<int, int> counts;
    const auto tasks = ask<Cmd::TaskList_Response>(CP_LOAD_TASK);
    for (const Cmd::TaskInfo& one : tasks.list()) counts[one.tid()] = one.count();
    EXPECT_EQ(counts[16105], 3) << "skills";
    // A piece starts at level 1, so reaching level 20, say, is 19 steps although it was one
    // request.
    EXPECT_EQ(counts[16104], level - 1) << "equipment";

    const int gold = account().balances(Gold);
    EXPECT_EQ(m_game.answer(m_uid, CP_SELL_ITEM, sell(piece, 1)).status, 0);
    // The rows begin with level 1 at 310000, so level 20 is row 310019. It holds what all the
    // steps up to there cost together.
    const int spent = tables().getConfigtab_intensify_demand_sysDataST(309999 + level).gold_total_expend;
    // The tenth is added before the cast, so the fraction is dropped once, from the whole sum: a
    // price of 50 and 0.1 * 1238 make 173.
    EXPECT_EQ(account().balances(Gold) - gold, int(tables().getConfigtab_equipbase_sysDataST(300001).equip_sell_price + 0.1 * spent));
}

TEST_F(Rules, EnergyComesEveryFiveMinutesHoweverOftenOneLooks) {
    change([&](Account& me) { me.set_energy(10), me.set_energy_time(m_now); });
    std::string seen;
    // Together 299, 450, 600, 899 and 900 seconds, which are 0, 1, 2, 2 and 3 full steps of 300.
    // The look at 450 must keep the 150 seconds left over: if it started the count anew, 600 would
    // still show 11.
    for (const int seconds : {299, 151, 150, 299, 1}) {
        m_now += seconds;
        seen += std::to_string(ask<Cmd::Role>(CP_LOAD_ROLE).energy()) + " ";
    }
    EXPECT_EQ(seen, "10 11 12 12 13 ");
}

TEST_F(Rules, EveryGiftIsPaidOnce) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    // What the gifts below wait for: liveness for the chest, login days for the activity, the
    // floor for the box, and the card that is to be turned.
    change([](Account& me) {
        me.set_liveness(20);
        me.set_login_days(100);
        me.set_tower_floor(405602);
        me.add_cards(100158);
    });
    const struct {
        const char* what;
        int command;
        std::string request;
        int again;
    } cases[] = {
        {"mail", CP_TAKE_EMAIL, text(account().mails(0).id()), NotYours}, {"chest", CP_TAKE_LIVENESS, number(14000), DoneAlready},
        {"card", CP_TAKE_HERO, number(100158), NotYours}, {"calendar", CP_SIGN, "", DoneAlready},
        {"code", CP_EXCHANGE_CODE, text("WELCOME"), BadCode}, {"box of the tower", CP_BOX_LEVEL, number(405601), DoneAlready},
        {"activity", CP_TAKE_ACHIEVEMENT, number(12700), DoneAlready},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        const std::string before = saved();
        const Answer first = m_game.answer(m_uid, one.command, one.request);
        EXPECT_EQ(first.status, 0);
        EXPECT_FALSE(first.body.empty());
        // The first claim has to change the save, and the second has to leave it as the first one
        // made it, so a refusal that still booked something would be caught.
        const std::string kept = saved();
        EXPECT_TRUE(kept != before);
        EXPECT_EQ(m_game.answer(m_uid, one.command, one.request).status, one.again);
        EXPECT_TRUE(saved() == kept);
    }
}

TEST_F(Rules, ACardIsTurnedOnceAndThenGivesChips) {
    change([](Account& me) {
        Holdings own(me);
        // Two of the same card: the first becomes hero 1018, the second finds him owned and turns
        // into chips, and for a third there is no card left.
        own.give(100158, 2, nullptr);
    });
    EXPECT_EQ(ask<Cmd::TakeHero>(CP_TAKE_HERO, 100158).hero().tid(), 1018);
    const auto second = ask<Cmd::TakeHero>(CP_TAKE_HERO, 100158);
    EXPECT_EQ(second.type(), 1);
    EXPECT_GT(second.item().num(), 0);
    ask<Cmd::TakeHero>(CP_TAKE_HERO, 100158, NotYours);
}

TEST_F(Rules, ADayEndsItsCounts) {
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, won(400101));
    ask<Cmd::RoleEnergy>(CP_TAKE_ENERGY);
    ask<Cmd::Sign_Response>(CP_SIGN);
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 16106, NotYetOpen);
    ask<Cmd::GoldAlchemy_Response>(CP_GOLD_ALCHEMY);
    EXPECT_EQ(ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 16106).tlist_size(), 0) << "nothing follows";
    change([](Account& me) { me.set_boss_damage(1000); });
    const int mails = account().mails_size();
    EXPECT_EQ(ask<Cmd::TowerList>(CP_LOAD_TOWER).list(0).count(), 1);

    // Three days at once: the counts end as they would after one, and the places are paid for one
    // day, so 2 mails come and not 6.
    m_now += 3 * 24 * 3600;
    const auto stages = ask<Cmd::TowerList>(CP_LOAD_TOWER);
    ASSERT_EQ(stages.list_size(), 1) << "the stage stays in the list";
    EXPECT_EQ(stages.list(0).count(), 0);
    EXPECT_EQ(stages.list(0).appraise(), 3);
    EXPECT_EQ(ask<Cmd::Role>(CP_LOAD_ROLE).buyenergy(), 0);
    // One day was signed, so the calendar stands at the second; the days away do not move it.
    EXPECT_EQ(ask<Cmd::Sign>(CP_LOAD_SIGN).index(), 2);
    EXPECT_EQ(ask<Cmd::WorldBossRole>(CP_LOAD_WORLDBOSS).damage(), 0);
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 16106, NotYetOpen);
    EXPECT_EQ(account().mails_size(), mails + 2) << "for the places in the arena and against the boss, once";
}

// Numbers and texts in the places where requests have them, most of them senseless.
TEST_F(Rules, DamagedRequestsChangeNothing) {
    // A fixed seed gives the same series of numbers on each run, so a failure can be repeated.
    // Remainders of the raw numbers are used in place of a distribution, whose results differ
    // between standard libraries.
    std::mt19937 dice(7);
    const int numbers[] = {-1, 0, 1, 2, 5, 100, 1001, 1002, 100101, 100158, 300002, 400101, 405601, 406801, 1000001, 2147483647, -2147483647};
    const int ranges[][2] = {{11101, 11110}, {11201, 11208}, {11301, 11302}, {11401, 11409}, {11501, 11502}, {11601, 11603},
                             {11701, 11705}, {11801, 11812}, {11901, 11903}, {12001, 12009}, {12101, 12106}, {12201, 12209},
                             {12301, 12302}, {12401, 12405}, {12501, 12508}, {12601, 12605}, {22002, 22002}, {23001, 23006}};
    for (int i = 0; i < 6000; ++i) {
        const auto& range = ranges[dice() % std::size(ranges)];
        const int command = range[0] + int(dice() % unsigned(range[1] - range[0] + 1));
        std::string bytes;
        for (unsigned fields = dice() % 4; fields > 0; --fields) {
            const int value = numbers[dice() % std::size(numbers)];
            const std::string inner = dice() % 2 ? number(value) : std::to_string(value);
            // A protobuf key is the field number shifted left by 3 with the wire type below it: 0
            // for a varint here, 2 for bytes in the other case. number brings a key of its own,
            // which substr(1) cuts off. The length of the bytes fits in one char, because inner is
            // at most 11 long.
            if (dice() % 2) bytes += char((1 + dice() % 3) << 3) + number(value).substr(1);
            else bytes += char((1 + dice() % 3) << 3 | 2) + std::string(1, char(inner.size())) + inner;
        }
        if (dice() % 8 == 0) bytes.resize(bytes.size() / 2);
        const std::string kept = account().SerializeAsString();
        const Answer answer = m_game.answer(m_uid, command, bytes);
        // An accepted request may change the account. The rest of the round is about refusals: no
        // body, and an account that is the same to the byte.
        if (answer.status == 0) continue;
        ASSERT_TRUE(answer.body.empty());
        ASSERT_EQ(account().SerializeAsString(), kept) << command;
    }
    for (const int balance : account().balances()) EXPECT_GE(balance, 0);
}

TEST_F(Rules, AnotherProgramsFileStaysAsItIs) {
    const std::string file = m_file + ".other";
    // First a text, which SQLite cannot read as a database, then a real database that holds
    // another program's table.
    for (const std::string& content : {std::string("a letter to my aunt, which is no database at all"), std::string()}) {
        // The text of the first round has to go, or the table could not be created in its place.
        std::filesystem::remove(file);
        if (content.empty()) {
            sqlite3* other = nullptr;
            sqlite3_open(file.c_str(), &other);
            sqlite3_exec(other, "CREATE TABLE recipes (name TEXT)", nullptr, nullptr, nullptr);
            sqlite3_close(other);
        } else {
            std::ofstream(file) << content;
        }
        const auto bytes = [&] { return std::string(std::istreambuf_iterator<char>(std::ifstream(file).rdbuf()), {}); };
        const std::string before = bytes();
        std::string why;
        // Not one byte may differ afterwards, so open must not add tables of its own before it has
        // found out whose file it is.
        EXPECT_FALSE(Store().open(file, why));
        EXPECT_FALSE(why.empty());
        EXPECT_EQ(bytes(), before);
    }
    std::filesystem::remove(file);
}

// The arranged team is the one that was told last, also between a stage's entry and its result. Who fought, the result says.
TEST_F(Rules, TheArrangedTeamIsNotTheOneThatFought) {
    Cmd::Team one;
    one.add_list(1002);
    const auto arranged = [&] { return std::ranges::count_if(account().team(), [](int hero) { return hero > 0; }); };
    const auto both = won(400101);
    ASSERT_EQ(both.list_size(), 2);
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    // Told in the middle of the fight, and down to one hero. The result with two must still be
    // taken as it is, and it must not put the second one back in the team.
    EXPECT_EQ(ask<Cmd::Team>(CP_REFRESH_TEAM, one).list(0), 1002);
    EXPECT_EQ(arranged(), 1);
    ask<Cmd::Role>(CP_LOAD_ROLE);  // after a reconnection
    EXPECT_EQ(ask<Cmd::TowerResult_Response>(CP_TOWER_RESULT, both).hlist_size(), 2);
    EXPECT_EQ(arranged(), 1);
}

TEST_F(Rules, TheBossIsHurtByWhoFought) {
    change([](Account& me) { me.set_level(30); });
    const auto fight = [&](std::vector<int> heroes, int damage, int status) {
        Cmd::Worldboss_Request hurt;
        hurt.set_damage(damage);
        for (const int hero : heroes) hurt.add_list()->set_hid(hero);
        ask<Cmd::Worldboss_Response>(CP_RESULT_WORLDBOSS, hurt, status);
    };
    ask<Cmd::EnterArena_Response>(CP_ENTER_WORLDBOSS);
    const int limit = 100'000;  // for each level
    // One hero of level 1 fails with 100'001, and naming him twice does not raise the limit. Two
    // different heroes may reach 200'000 together, so the same blow passes. The refusals leave the
    // fight open for the result that fits.
    fight({1001}, limit + 1, BadResult);
    fight({1001, 1001}, limit + 1, BadResult);
    fight({1001, 1002}, limit + 1, 0);
}

// Each has its day of the week. What is listed as open is charged, and whoever saw the half price pays no more after midnight.
TEST_F(Rules, HalfPricesHaveTheirDay) {
    auto& tables = *LocalDataManger::sharedLocalDataManger();
    constexpr int tavern = 12199;
    tab_activity_manage_sysDataStruct activity;
    activity.id = tavern, activity.activity_type = 13;
    tables.activity_manage_sys.store(activity);
    change([](Account& me) { me.set_balances(Diamonds, 1'000'000), me.set_balances(Gold, 1'000'000); });
    // Buys once and says whether it was at half price. A price of 100 may cost 100 or 50; anything
    // else fails here, before the answer is compared with the list.
    const auto paidHalf = [&](int command, const std::string& request, int price, Balance money) {
        const int held = account().balances(money);
        EXPECT_EQ(m_game.answer(m_uid, command, request).status, 0);
        const int paid = held - account().balances(money);
        EXPECT_TRUE(paid == price || paid == price / 2) << paid << " for " << price;
        return paid < price;
    };
    // Refreshing first makes sure that the first offer is not sold yet, since most days are
    // visited twice.
    const auto halves = [&] {  // market, tavern
        const int offer = ask<Cmd::RefeshMarket_Response>(CP_REFRESH_MARKET, 0).market().list(0).tid();
        const auto row = tables.getConfigtab_market_database_sysDataST(offer);
        const bool market = paidHalf(CP_BUY_MARKET, number(offer), row.item_price, Balance(row.currency_type));
        return std::pair(market, paidHalf(CP_TAVERN_ITEM, draw(Cmd::Tavern_Request::ONE_SILVER), 100, Diamonds));
    };
    std::set<std::pair<bool, bool>> seen;
    for (int day = 0; day < 7; ++day, m_now += 24 * 3600) {
        const auto open = ask<Cmd::Achievement_List>(CP_LOAD_ACHIEVEMENT).glist();
        const std::pair listed(std::ranges::count(open, 12110) > 0, std::ranges::count(open, tavern) > 0);
        EXPECT_EQ(halves(), listed) << day;
        // A look into tomorrow, taken back below. The check goes one way: what was listed today
        // still has to be half, while tomorrow may have a half price of its own.
        m_now += 24 * 3600;
        const auto later = halves();
        EXPECT_TRUE((later.first || !listed.first) && (later.second || !listed.second)) << "what was seen still holds";
        m_now -= 24 * 3600;
        seen.insert(listed);
    }
    // Within the seven days each half price comes up, and a day without one too, but never both at
    // once.
    EXPECT_EQ(seen, (std::set<std::pair<bool, bool>>{{false, false}, {false, true}, {true, false}}));
}

// It may wait for the end of a fight: then it tells what is held by then. The day has changed before.
TEST_F(Rules, GiftsAndPaymentsTellWhatIsHeldWhenTheyArrive) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    // The gifts come first on a day that nobody has begun, so they have to begin it themselves;
    // otherwise a later request would begin it and clear the day's recharge.
    m_now += 24 * 3600;
    std::vector<Push> gift, piece, payment;
    EXPECT_EQ(m_game.console("give tester 100101 3", gift), "ok");
    EXPECT_EQ(m_game.console("give tester 300002 1", piece), "ok");
    EXPECT_EQ(m_game.console("pay tester 613000", payment), "ok");
    // The holdings change between the gift and its delivery. A push that kept its numbers from the
    // time of the gift would be 5 items and 7 diamonds off.
    change([](Account& me) {
        Holdings(me).take(100101, 5, nullptr);
        Holdings(me).pay(Diamonds, 7);
    });
    // Writes the push with the account as it is at this moment. The message is passed by value,
    // empty, to name the type, and comes back filled.
    const auto now = [&](const std::vector<Push>& pushes, auto message) {
        EXPECT_TRUE(message.ParseFromString(pushes.at(0).write(account())));
        return message;
    };
    const auto given = now(gift, Cmd::BuItem()), second = now(piece, Cmd::BuItem());
    EXPECT_EQ(given.id(), 101);
    EXPECT_EQ(given.list(0).num(), account().items().at(100101));
    EXPECT_EQ(second.id(), 101) << "of a kind that is owned already";
    EXPECT_EQ(second.list(0).num(), 1);
    EXPECT_EQ(now(payment, Cmd::Recharge()).diamond(), account().balances(Diamonds));
    EXPECT_GT(ask<Cmd::RoleStatus>(CP_LOAD_STATUS).dayrecharge(), 0);
}

// The tables of another version may not know it any more.
TEST_F(Rules, AnUnknownCardLocksNobodyOut) {
    // The unknown card stands in front, so the known one behind it is reached only if the first
    // does not stop the work. That one becomes the third hero.
    change([](Account& me) { me.add_cards(199'999), me.add_cards(100158); });
    EXPECT_EQ(ask<Cmd::HeroList>(CP_LOAD_HERO).list_size(), 3);
    ASSERT_EQ(account().cards_size(), 1);
    EXPECT_EQ(account().cards(0), 199'999) << "it waits in the save";
}

TEST_F(Rules, DaysBeginAtMidnightInSummerAndInWinter) {
    // With no fixed offset, the zone set below decides where a day begins.
    engine::outside().secondsFromUtc.reset();
    ::setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    ::tzset();
    constexpr int64_t midnight = 1'698'530'400;  // of a day with 25 hours, 29 October 2023
    std::string inARow;
    // One second on either side of both midnights. If days were counted as 86'400 seconds, the
    // third moment, one second short of 25 hours, would fall on the next day already and give
    // 1233.
    for (const int64_t time : {midnight - 1, midnight + 1, midnight + 25 * 3600 - 1, midnight + 25 * 3600 + 1}) {
        m_now = time;
        ask<Cmd::Role>(CP_LOAD_ROLE);
        inARow += std::to_string(ask<Cmd::RoleStatus>(CP_LOAD_STATUS).ongologin());
    }
    ::unsetenv("TZ");
    ::tzset();
    EXPECT_EQ(inARow, "1223");
}

TEST_F(Rules, AnOfferIsSoldOnce) {
    const auto market = ask<Cmd::Market>(CP_LOAD_MARKET, 0);
    ASSERT_EQ(market.list_size(), 9);
    const int offer = market.list(0).tid();
    const auto row = tables().getConfigtab_market_database_sysDataST(offer);
    change([](Account& me) { Holdings(me).earn(Diamonds, 1000); });
    const auto bought = ask(CP_BUY_MARKET, offer);
    EXPECT_EQ(bought.id(), row.currency_type);
    EXPECT_EQ(bought.num(), row.item_price);
    ask(CP_BUY_MARKET, offer, DoneAlready);
    const auto again = ask<Cmd::RefeshMarket_Response>(CP_REFRESH_MARKET, 0);
    EXPECT_EQ(again.count(), 20);
    EXPECT_TRUE(std::none_of(again.market().list().begin(), again.market().list().end(), [](const auto& one) { return one.sell(); }));
}

TEST_F(Rules, APaidRefreshBringsOtherGoods) {
    change([](Account& me) {
        for (const Balance money : {Diamonds, Honour, TowerCurrency}) Holdings(me).earn(money, 1000);
    });
    for (const int shop : {1, 2, 3}) {
        // Goods of both lists go into one set, so what appears twice counts once: two equal lists
        // of 9 would give 9 and fail.
        std::set<int> goods;
        const auto before = ask<Cmd::Market>(CP_LOAD_MARKET, shop);
        const auto after = ask<Cmd::RefeshMarket_Response>(CP_REFRESH_MARKET, shop).market();
        for (const auto& market : {before, after})
            for (const auto& one : market.list()) goods.insert(one.tid());
        EXPECT_GE(goods.size(), 15u) << shop;
    }
}

TEST_F(Rules, ATaskPaysOnceAndOpensTheNext) {
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15113, NotYetOpen);
    // A star on stage 400112 is what the task waits for, so it is written in instead of fought
    // for.
    change([](Account& me) { (*me.mutable_stages())[400112].set_stars(1); });
    const int gold = Holdings(const_cast<Account&>(account())).balance(Gold);
    const auto paid = ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15113);
    EXPECT_EQ(paid.gold(), gold + 4000);
    ASSERT_EQ(paid.tlist_size(), 1);
    EXPECT_EQ(paid.tlist(0).tid(), 15114);
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15113, DoneAlready);
    m_now += 24 * 3600;
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15113, DoneAlready);
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15114, NotYetOpen);
}

TEST_F(Rules, WhoHadClaimedTheLastTaskGetsThoseThatCameSince) {
    ask<Cmd::TaskList_Response>(CP_LOAD_TASK);
    change([](Account& me) {  // as it was saved before: the levels are done, of the stages the second is open
        me.clear_claimed_tasks();
        me.clear_tasks();
        for (const int open : {15114, 15129, 16101}) me.add_tasks(open);
        me.add_friends("1"), me.add_friends("2"), me.add_friends("3");
    });
    ask<Cmd::TaskTask_Response>(CP_TAKE_TASK, 15129);  // the first that is kept as claimed
    m_now += 24 * 3600;
    ask<Cmd::TaskList_Response>(CP_LOAD_TASK);
    std::set<int> open;
    // Tasks from 16000 on are left out, since they come and go with the day.
    for (const int task : account().tasks())
        if (task < 16000) open.insert(task);
    // The claimed 15129 is gone and the unclaimed 15114 remains; the other six were not in the old
    // save's list.
    EXPECT_EQ(open, (std::set{15114, 15131, 15138, 15140, 15142, 15143, 15145}));
}

TEST_F(Rules, TheFirstFreeDiamondDrawGivesTheRanger) {
    Cmd::Tavern_Request free;
    free.set_modle(Cmd::Tavern_Request::FREE_SILVER);
    const auto drawn = ask<Cmd::TavernItem_Response>(CP_TAVERN_ITEM, free);
    ASSERT_EQ(drawn.list_size(), 1);
    EXPECT_EQ(drawn.list(0).tid(), 100158);
    EXPECT_EQ(ask<Cmd::TakeHero>(CP_TAKE_HERO, 100158).hero().tid(), 1018);
    ask<Cmd::TavernItem_Response>(CP_TAVERN_ITEM, free, UsedUp);
}

// Whoever asks for anything gets exactly one answer that the client can read.
TEST_F(Rules, EveryAreaAnswersANewPlayer) {
    change([](Account& me) { me.set_level(30); });
    for (const int command : {CP_ENTER_ARENA, CP_LOAD_PATA, CP_LOAD_PRISON, CP_SEARCH_PRISON, CP_TEXT_PRISON, CP_RELEASE_PRISON,
                              CP_LOAD_WORLDBOSS, CP_RANK_WORLDBOSS, CP_LOAD_DEVIL, CP_LOAD_TEAMMATE, CP_LOAD_COMMISSION,
                              CP_RECEIVE_COMMISSION, CP_RANK_DEVIL, CP_LOAD_FRIEND, CP_LOAD_FRIEND_APPLY, CP_LOAD_EMAIL}) {
        // An empty request names no target, so NotYours is a fair answer where one is needed. Any
        // other refusal fails.
        const Answer answer = m_game.answer(m_uid, command, "");
        EXPECT_TRUE(answer.status == 0 || answer.status == NotYours) << command << " " << answer.status;
    }
}

}  // namespace
