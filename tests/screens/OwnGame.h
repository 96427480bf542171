/*
 * Fixture for tests that show single screens without a server. The constructor builds a fresh
 * account from freshly read tables, own(), mainTeam() and won() fill it, show() puts a screen on
 * the stage and answer() plays the server's part. Afterwards TearDown() looks for leaked nodes and
 * the destructor clears the shared objects, so that tests do not affect each other.
 */
#pragma once

#include "engine/files.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "state/Shorthand.h"
#include "ui/UIOpenManager.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// A player without a server: the real tables and layouts, and whatever the test owns.
class OwnGame : public testing::Test {
protected:
    // The members are built before this body runs, so the player and its folders exist when the
    // tables are read.
    OwnGame() {
        Settings::clear();
        tables().readAll();
        tables().readConfigtab_language_Data();
        AccountDataManger::destroyInstance();
        account().initHeroWithConfig();
    }
    void TearDown() override {
        Stage::show(make<Scene>());
        player.wait(0.1f);
        // The one node left is the empty scene shown above.
        EXPECT_EQ(engine::Player::livingNodes(), 1) << "something outlives its scene";
    }
    ~OwnGame() override {
        AccountDataManger::destroyInstance();
        UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneMainCity);
        UIOpenManager::shareUIOpenManager()->Reset();
        std::filesystem::remove_all(folder);
    }

    // Heroes of these powers; those of `back` fight from the back.
    void own(const std::map<int, int>& powers, const std::vector<int>& back = {}) {
        Cmd::HeroList list;
        for (const auto& [card, power] : powers) {
            Cmd::Hero& hero = *list.add_list();
            hero.set_id(card);
            hero.set_tid(card);
            hero.set_level(5);
            hero.add_list()->set_level(1);
            auto row = tables().getConfigtab_card_attribute_sysDataST(card);
            // Changes the row in the shared table; the constructor reads the tables again for the
            // next test.
            row.hero_attack_type = std::ranges::find(back, card) != back.end();
            tables().card_attribute_sys.store(row);
        }
        account().initHeroList(list);
        // Set after the list is taken in, so that the given power is the one that stands.
        for (const auto& [card, power] : powers) account().getHeroWarDataWithID(card).power = power;
    }
    void mainTeam(const std::vector<std::string>& cards) { account().setNomalLineup(cards); }
    void won(int stage, int stars, int tries = 0) { account().m_copyData[stage] = {stage, stars, tries, 0, 0, 0}; }

    // The server's answer to what the screen has asked.
    void answer(SocketReciveDelegate& screen, int command, const google::protobuf::Message& request,
                const google::protobuf::Message& reply) {
        ClientSocketManger& server = *ClientSocketManger::sharedClientSocketManger();
        auto& waiting = server.getDelegatelist(command);
        // Replaces whatever was waiting for this command, so the reply reaches this screen alone,
        // together with its request.
        waiting.assign(1, ClientSocketManger::Waiting(&screen, request.SerializeAsString()));
        _SocketData data{command, 0, reply.SerializeAsString()};
        server.sendHandler(&data);
    }

    template <class Screen> Screen& show(Screen* screen) {
        Stage::add(screen);
        player.wait(0.1f);
        return *screen;
    }

    // The process id keeps test runs side by side apart. Declared before the player, which needs
    // it when it is built.
    const std::string folder = testing::TempDir() + "screens_" + std::to_string(::getpid()) + "/";
    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = folder}};
};
