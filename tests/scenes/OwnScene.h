/*
 * Gives the tests of whole scenes a player with a temporary writable folder, real tables, and HTTP
 * answers taken from a map that each test fills. Shared managers outlive a test, so the destructor
 * resets them.
 */
#pragma once

#include "engine/files.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "net/netSocketManger.h"
#include "state/Shorthand.h"
#include "ui/UIOpenManager.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// Login and city with the real tables and layouts. The account server's answers are the test's; there is no game server.
class OwnScene : public testing::Test {
protected:
    OwnScene() {
        player.answerHttp = [this](const std::string& url) {
            // For "a/b/list?x=1" the query is cut off first and the answer is looked up under
            // "list"; an unknown word gets a reply that has not succeeded.
            const std::string path = url.substr(0, url.find('?'));
            const auto answer = answers.find(path.substr(path.rfind('/') + 1));
            HttpReply reply;
            if (answer == answers.end()) return reply;
            reply.succeeded = true;
            reply.status = 200;
            reply.body = answer->second;
            return reply;
        };
        tables().readAll();
        tables().readConfigtab_language_Data();
    }
    ~OwnScene() override {
        // An empty scene replaces the last one before the managers go, since its screens may still
        // use them.
        Stage::show(make<Scene>());
        player.wait();
        ClientSocketManger::destroyInstance();
        netSocketManger::destroyInstance();
        AccountDataManger::destroyInstance();
        UIOpenManager::shareUIOpenManager()->Reset();
        std::filesystem::remove_all(folder);
    }

    std::map<std::string, std::string> answers;  // by the last word of the address
    const std::string folder = [] {
        std::string made = testing::TempDir() + "scenes.XXXXXX";
        return ::mkdtemp(made.data()) + std::string("/");
    }();
    // Must stay below the folder: members are built in this order, and the player needs its path.
    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = folder}};
};
