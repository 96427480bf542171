/*
 * Lets tests call the server's game rules directly, against a real save file and a clock that
 * moves only when a test changes it. Each test starts with freshly read tables, a new file and one
 * player who has entered. Requests go through the game as serialised bytes, just as answers come
 * back, while changes to an account go straight into the store, past the rules. What a test then
 * sees is either the account in the store or the bytes that reached the file.
 */
#pragma once

#include "server/Game.h"
#include "server/Holdings.h"

#include "engine/outside.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <unistd.h>

using namespace server;

// The request type cannot be deduced from a lambda, so the caller has to name it, as the two
// helpers below do.
template <class Request> std::string bytesOf(const std::function<void(Request&)>& fill) {
    Request request;
    fill(request);
    return request.SerializeAsString();
}
inline std::string number(int tid) { return bytesOf<Cmd::TemplateIdx_Request>([&](auto& request) { request.set_tid(tid); }); }
inline std::string text(const std::string& id) {
    return bytesOf<Cmd::TemplateStr_Request>([&](auto& request) { request.set_id(id); });
}

// The rules of the server, called without a socket, and one player.
class Rules : public testing::Test {
protected:
    void SetUp() override {
        auto& tables = *LocalDataManger::sharedLocalDataManger();
        engine::outside().packageFolder = PACKAGE_FOLDER;
        tables.readAll();
        tables.readConfigtab_player_initial_dataData();
        tables.readConfigtab_gifts_dataData();
        // The clock reads the fixture's own seconds at each call, so a test that adds 3600 to them
        // moves the server on by an hour.
        engine::outside().milliseconds = [this] { return m_now * 1000; };
        engine::outside().secondsFromUtc = 0;
        // The process id keeps test programs that run side by side apart. Tests within one program
        // share the name, so the old file goes first, together with SQLite's side files; a log
        // left behind could otherwise be applied to the new file.
        m_file = testing::TempDir() + "rules" + std::to_string(getpid()) + ".save";
        for (const char* rest : {"", "-wal", "-shm"}) std::filesystem::remove(m_file + rest);
        std::string why;
        ASSERT_TRUE(m_store.open(m_file, why)) << why;
        m_uid = m_game.enter("tester");
    }
    // The clock points into this fixture, which is about to be destroyed, while the place it is
    // stored in lives on.
    void TearDown() override { engine::outside().milliseconds = nullptr; }

    // A wrong status is reported but does not stop the test, and the body is parsed even when a
    // refusal is expected. An empty body gives a reply with default values.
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
    // The log is copied along because the newest changes may stand only there and not yet in the
    // main file. The result is empty if the player has no row.
    std::string saved() {  // the bytes in the file, read from a copy: the store keeps it locked
        const std::string copy = m_file + "-copy";
        for (const std::string rest : {"", "-wal"})
            std::filesystem::copy_file(m_file + rest, copy + rest, std::filesystem::copy_options::overwrite_existing);
        sqlite3* file = nullptr;
        sqlite3_stmt* query = nullptr;
        sqlite3_open(copy.c_str(), &file);
        sqlite3_prepare_v2(file, "SELECT data FROM account WHERE uid = ?", -1, &query, nullptr);
        // The uid is bound as a blob because SQLite never treats a text and a blob as equal, even
        // with the same bytes.
        sqlite3_bind_blob(query, 1, m_uid.data(), int(m_uid.size()), SQLITE_TRANSIENT);
        std::string bytes;
        if (sqlite3_step(query) == SQLITE_ROW)
            bytes.assign(static_cast<const char*>(sqlite3_column_blob(query, 0)), size_t(sqlite3_column_bytes(query, 0)));
        sqlite3_finalize(query);
        sqlite3_close(file);
        return bytes;
    }
    void change(const std::function<void(Account&)>& how) { change(m_uid, how); }
    // Works on a copy of the whole account and saves it back in one piece. The uid must belong to
    // an account that exists.
    void change(const std::string& uid, const std::function<void(Account&)>& how) {
        Store::Changes changes;
        changes.accounts[uid] = *m_store.account(uid);
        how(changes.accounts[uid]);
        m_store.save(std::move(changes));
    }
    void useSome() {  // of everything that can be reset
        // Every count is set to 1, so that a later reset to 0 can be told from a count that was
        // never touched.
        change([](Account& me) {
            me.set_arena_tries(1), me.set_boss_tries(1), me.set_throne_tries(1), me.set_tower_floor(405602);
            for (const int stage : {400101, 406801}) (*me.mutable_stages())[stage].set_tries(1);
        });
    }
    Cmd::TowerResult_Request won(int stage) {
        Cmd::TowerResult_Request result;
        result.set_tid(stage);
        result.set_appraise(3);
        // A place in the team that holds 0 is empty and is left out of the result.
        for (const int hero : account().team())
            if (hero) result.add_list()->set_hid(hero);
        return result;
    }

    int64_t m_now = 1'700'000'000;
    std::string m_file, m_uid;
    // The store has to stand before the game, which is built with a reference to it: members are
    // made in this order and destroyed in reverse.
    Store m_store;
    Game m_game{m_store};
};
