// The rules of the server, called without a socket.
#include "server/Game.h"
#include "server/Holdings.h"

#include "engine/outside.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace server;

namespace {

constexpr int64_t noon = 1'700'000'000;

class Rules : public testing::Test {
protected:
    void SetUp() override {
        auto& tables = *LocalDataManger::sharedLocalDataManger();
        engine::outside().packageFolder = PACKAGE_FOLDER;
        tables.readAll();
        tables.readConfigtab_player_initial_dataData();
        engine::outside().milliseconds = [this] { return m_now * 1000; };
        engine::outside().secondsFromUtc = 0;
        m_file = testing::TempDir() + "rules" + std::to_string(getpid()) + ".save";
        for (const char* rest : {"", "-wal", "-shm"}) std::filesystem::remove(m_file + rest);
        std::string why;
        ASSERT_TRUE(m_store.open(m_file, why)) << why;
        m_uid = m_game.enter("tester");
    }
    void TearDown() override { engine::outside().milliseconds = nullptr; }

    template <class Reply = Cmd::BuItem, class Request> Reply ask(int command, const Request& request, int status = 0) {
        const Answer answer = m_game.answer(m_uid, command, request.SerializeAsString());
        EXPECT_EQ(answer.status, status) << command;
        Reply reply;
        EXPECT_TRUE(reply.ParseFromString(answer.body));
        return reply;
    }
    template <class Reply = Cmd::BuItem> Reply ask(int command, int tid = 0, int status = 0) {
        Cmd::TemplateIdx_Request request;
        request.set_tid(tid);
        return ask<Reply>(command, request, status);
    }
    const Account& account() { return *m_store.account(m_uid); }
    void change(const std::function<void(Account&)>& how) {
        Store::Changes changes;
        changes.accounts[m_uid] = account();
        how(changes.accounts[m_uid]);
        m_store.save(std::move(changes));
    }
    Cmd::TowerResult_Request won(int stage) {
        Cmd::TowerResult_Request result;
        result.set_tid(stage);
        result.set_appraise(3);
        for (const int hero : account().team())
            if (hero) result.add_list()->set_hid(hero);
        return result;
    }

    int64_t m_now = noon;
    std::string m_file, m_uid;
    Store m_store;
    Game m_game{m_store};
};

TEST_F(Rules, AWonStagePaysOnce) {
    ask<Cmd::EnterTower_Response>(11703, 400101);
    const auto first = ask<Cmd::TowerResult_Response>(11704, won(400101));
    EXPECT_GT(first.gold(), 0);
    EXPECT_EQ(first.hlist_size(), 2);
    const std::string kept = account().SerializeAsString();
    const auto again = ask<Cmd::TowerResult_Response>(11704, won(400101));
    EXPECT_EQ(again.SerializeAsString(), first.SerializeAsString()) << "after a reconnection";
    EXPECT_EQ(account().SerializeAsString(), kept);
    auto other = won(400101);
    other.set_appraise(2);
    ask<Cmd::TowerResult_Response>(11704, other, BadResult);
}

TEST_F(Rules, AResultMustFitTheFight) {
    ask<Cmd::EnterTower_Response>(11703, 400102, NotYetOpen);
    ask<Cmd::EnterTower_Response>(11703, 400101);
    auto stranger = won(400101);
    stranger.add_list()->set_hid(1030);
    ask<Cmd::TowerResult_Response>(11704, stranger, BadResult);
    ask<Cmd::TowerResult_Response>(11704, won(400102), BadResult);
    ask<Cmd::TowerResult_Response>(11704, won(400101));
    ask<Cmd::EnterTower_Response>(11703, 400102);
}

TEST_F(Rules, PricesRiseAndEnd) {
    change([](Account& me) { me.set_balances(Diamonds, 100000); });
    int before = 100000;
    const int free = Holdings(const_cast<Account&>(account())).vip().free_energy_buy_times;
    std::vector<int> paid;
    for (int i = 0; i < free + 6; ++i) {
        const auto reply = ask<Cmd::RoleEnergy>(11104);
        paid.push_back(before - reply.finaltoken());
        before = reply.finaltoken();
    }
    paid.erase(paid.begin(), paid.begin() + free);
    EXPECT_EQ(paid, (std::vector<int>{50, 50, 100, 100, 200, 200}));
    change([](Account& me) { me.set_balances(Diamonds, 199); });
    const std::string kept = account().SerializeAsString();
    ask<Cmd::RoleEnergy>(11104, 0, NoDiamonds);
    EXPECT_EQ(account().SerializeAsString(), kept) << "a refusal changes nothing";
}

TEST_F(Rules, ACardIsTurnedOnceAndThenGivesChips) {
    change([](Account& me) {
        Holdings own(me);
        own.give(100158, 2, nullptr);
    });
    EXPECT_EQ(ask<Cmd::TakeHero>(11202, 100158).hero().tid(), 1018);
    const auto second = ask<Cmd::TakeHero>(11202, 100158);
    EXPECT_EQ(second.type(), 1);
    EXPECT_GT(second.item().num(), 0);
    ask<Cmd::TakeHero>(11202, 100158, NotYours);
}

TEST_F(Rules, ADayEndsItsCounts) {
    ask<Cmd::EnterTower_Response>(11703, 400101);
    ask<Cmd::TowerResult_Response>(11704, won(400101));
    ask<Cmd::RoleEnergy>(11104);
    EXPECT_EQ(ask<Cmd::TowerList>(11701).list(0).count(), 1);
    m_now += 24 * 3600;
    const auto stages = ask<Cmd::TowerList>(11701);
    ASSERT_EQ(stages.list_size(), 1) << "the stage stays in the list";
    EXPECT_EQ(stages.list(0).count(), 0);
    EXPECT_EQ(stages.list(0).appraise(), 3);
    EXPECT_EQ(ask<Cmd::Role>(11101).buyenergy(), 0);
}

TEST_F(Rules, DamagedRequestsChangeNothing) {
    const std::string kept = account().SerializeAsString();
    uint32_t dice = 7;
    const int commands[] = {11106, 11108, 11202, 11204, 11206, 11207, 11208, 11302, 11404, 11405, 11407, 11408, 11702, 11704, 12105};
    for (int i = 0; i < 3000; ++i) {
        std::string bytes;
        for (uint32_t length = (dice = dice * 1664525 + 1013904223) >> 28; length > 0; --length)
            bytes += char((dice = dice * 1664525 + 1013904223) >> 24);
        const Answer answer = m_game.answer(m_uid, commands[i % std::size(commands)], bytes);
        EXPECT_TRUE(answer.status == 0 || answer.body.empty());
    }
    EXPECT_EQ(account().balances(Gold), [&] { Account before; before.ParseFromString(kept); return before.balances(Gold); }());
}

TEST_F(Rules, AnOfferIsSoldOnce) {
    const auto market = ask<Cmd::Market>(11601, 0);
    ASSERT_EQ(market.list_size(), 9);
    const int offer = market.list(0).tid();
    const auto row = tables().getConfigtab_market_database_sysDataST(offer);
    change([](Account& me) { Holdings(me).earn(Diamonds, 1000); });
    const auto bought = ask(11602, offer);
    EXPECT_EQ(bought.id(), row.currency_type);
    EXPECT_EQ(bought.num(), row.item_price);
    ask(11602, offer, DoneAlready);
    const auto again = ask<Cmd::RefeshMarket_Response>(11603, 0);
    EXPECT_EQ(again.count(), 20);
    EXPECT_TRUE(std::none_of(again.market().list().begin(), again.market().list().end(), [](const auto& one) { return one.sell(); }));
}

TEST_F(Rules, ATaskPaysOnceAndOpensTheNext) {
    ask<Cmd::TaskTask_Response>(11902, 15113, NotYetOpen);
    change([](Account& me) { (*me.mutable_stages())[400112].set_stars(1); });
    const int gold = Holdings(const_cast<Account&>(account())).balance(Gold);
    const auto paid = ask<Cmd::TaskTask_Response>(11902, 15113);
    EXPECT_EQ(paid.gold(), gold + 4000);
    ASSERT_EQ(paid.tlist_size(), 1);
    EXPECT_EQ(paid.tlist(0).tid(), 15114);
    ask<Cmd::TaskTask_Response>(11902, 15113, DoneAlready);
}

TEST_F(Rules, TheFirstFreeDiamondDrawGivesTheRanger) {
    Cmd::Tavern_Request free;
    free.set_modle(Cmd::Tavern_Request::FREE_SILVER);
    const auto drawn = ask<Cmd::TavernItem_Response>(11502, free);
    ASSERT_EQ(drawn.list_size(), 1);
    EXPECT_EQ(drawn.list(0).tid(), 100158);
    EXPECT_EQ(ask<Cmd::TakeHero>(11202, 100158).hero().tid(), 1018);
    ask<Cmd::TavernItem_Response>(11502, free, UsedUp);
}

TEST_F(Rules, AWinInTheArenaSwapsThePlaces) {
    change([](Account& me) { me.set_level(10); });
    const auto found = ask<Cmd::ArenaRole_List>(12002);
    ASSERT_EQ(found.list_size(), 3);
    const int place = found.list(0).rank();
    Cmd::TemplateStr_Request opponent;
    opponent.set_id(found.list(0).uid());
    ask<Cmd::EnterArena_Response>(12005, opponent);
    Cmd::ResultArena_Request won;
    won.set_uid(found.list(0).uid());
    won.set_result(1);
    EXPECT_EQ(ask<Cmd::ArenaInfo>(12006, won).rank(), place);
    EXPECT_EQ(ask<Cmd::ArenaRecord_List>(12008).attackwin(), 1);
}

// Whoever asks for anything gets exactly one answer that the client can read.
TEST_F(Rules, EveryAreaAnswersANewPlayer) {
    change([](Account& me) { me.set_level(30); });
    for (const int command : {12005, 12101, 12201, 12202, 12205, 12209, 12401, 12404, 12501, 12502, 12505, 12506, 12507, 23001, 23005, 11811}) {
        const Answer answer = m_game.answer(m_uid, command, "");
        EXPECT_TRUE(answer.status == 0 || answer.status == NotYours) << command << " " << answer.status;
    }
}

}  // namespace
