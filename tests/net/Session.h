/*
 * Gives each test a server, a player and a temporary package folder, and points the game's
 * connection singletons at that server. The observer's events end up in Listener and the answers
 * to commands in Receiver, where a test compares them with what it expects. The server works on
 * threads of its own, so the helpers run frames and sleep in turn until something has come true.
 */
#pragma once

#include "app/ObserverManger.h"
#include "engine/data.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "tests/net/GameServer.h"
#include "ui/BaseUILayer.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

// Writes down what reaches it, and may do more.
struct Receiver : engine::Object, SocketReciveDelegate {
    std::vector<std::string> heard;
    std::function<void()> then;
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override {
        heard.push_back((isPush ? "push " : "") + std::to_string(cmd) + " " + body);
        // Called through a copy, so that the callback may replace then while it runs.
        if (const auto act = then) act();
    }
    void unanswered(int cmd) override { heard.push_back("nothing for " + std::to_string(cmd)); }
};

// The game, as far as its connection goes, with a server of the test's own.
struct Session : testing::Test {
    using Heard = std::vector<std::string>;
    // Declared before player, whose initializer reads it: members are made in the order of their
    // declaration.
    const std::string folder = packageOfDialogs();
    GameServer server;
    engine::Player player{{.packageFolder = folder, .writableFolder = folder}};

    struct Listener : engine::Object {
        std::vector<int> states;
        int resends = 0;
        void onState(std::string, engine::Object* state) { states.push_back(engine::numberOf(state)); }
        void onResend(std::string, engine::Object*) { ++resends; }
    };
    engine::Hold<Listener> events = engine::make<Listener>();

    Session() {
        player.waitsForAnswers = false;
        // Instances left by an earlier test go first, so that the address and token below reach
        // the ones this test uses.
        ClientSocketManger::destroyInstance();
        netSocketManger::destroyInstance();
        net().setServerUrl("http://127.0.0.1:" + std::to_string(server.port()));
        // 32 characters, as many as a frame has room for between command and version.
        net().setSessionToken("0123456789abcdef0123456789abcdef");
        auto& observer = *ObserverManger::shareObserverManger();
        observer.registerCallBackEvent("netstate", events.get(), &Listener::onState);
        observer.registerCallBackEvent("sendWarResult", events.get(), &Listener::onResend);
    }
    ~Session() override {
        // This body runs before the members are destroyed, so the sockets end while server, player
        // and events still exist.
        ClientSocketManger::destroyInstance();
        netSocketManger::destroyInstance();
        // Removes the links themselves, not the package files they point to.
        std::filesystem::remove_all(folder);
    }

    static ClientSocketManger& front() { return *ClientSocketManger::sharedClientSocketManger(); }
    static netSocketManger& net() { return *netSocketManger::sharednetSocketManger(); }

    // Frames, until it has come true: for at most five seconds.
    bool until(const std::function<bool()>& condition) {
        // The condition is asked once more after it has held, so it must not use anything up, such
        // as a text from the server's queue.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            player.wait();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
    bool reaches(int state) {
        // Looks at the newest state only; an 11 followed by 13 does not count.
        return until([&] { return !events->states.empty() && events->states.back() == state; });
    }
    bool connect() {
        // Otherwise an 11 from an earlier connection would satisfy reaches() at once.
        events->states.clear();
        front().endSocket();
        front().connectSocket();
        return reaches(11);
    }
    bool hears(Receiver& receiver, size_t count) {
        // Counts everything heard so far, so clear heard first when only new answers matter.
        return until([&] { return receiver.heard.size() >= count; });
    }
    static int shown(const std::string& name) {  // dialogs of this kind on the scene
        int count = 0;
        for (const auto& node : engine::Stage::scene()->children())
            if (const auto* screen = engine::as<BaseUILayer>(node.get())) count += screen->m_uiName == name;
        return count;
    }

private:
    // The application's package, with plain layouts for the dialogs that it still lacks.
    static std::string packageOfDialogs() {
        namespace fs = std::filesystem;
        // The process number keeps test programs that run side by side out of each other's
        // folders.
        const fs::path folder = fs::temp_directory_path() / ("session_" + std::to_string(::getpid()));
        fs::create_directories(folder / "ui");
        // Taking the error keeps a failed link from throwing. The package's own ui always fails
        // here, since the real folder made above has that name; its files are linked one by one
        // below.
        std::error_code exists;
        for (const auto& one : fs::directory_iterator(PACKAGE_FOLDER))
            fs::create_symlink(one, folder / one.path().filename(), exists);
        for (const auto& one : fs::directory_iterator(PACKAGE_FOLDER "/ui"))
            fs::create_symlink(one, folder / "ui" / one.path().filename(), exists);
        const std::pair<const char*, std::vector<const char*>> layouts[] = {
            {"JiaZaiEmpty", {}},
            {"lianjieshibai", {"Button_qd_0_0", "text1_0"}},
            {"erroMsg", {"btn_ok", "text1", "Label_8"}},
            {"ShowMsg", {"Image_BG", "Label_txt"}},
        };
        for (const auto& [name, widgets] : layouts) {
            const fs::path path = folder / "ui" / (std::string(name) + ".ExportJson");
            // A layout of the package wins. Writing here would also go through the link and change
            // the package's file.
            if (fs::exists(path)) continue;
            std::ofstream file(path);
            file << R"({"kind":"panel","w":720,"h":1280,"children":[)";
            // The buttons stand 200 apart at 400, 600 and 800 and are 100 high, so none covers
            // another.
            for (size_t i = 0; i < widgets.size(); ++i)
                file << (i ? "," : "") << R"({"kind":"button","x":360,"w":100,"h":100,"y":)" << 400 + 200 * i
                     << R"(,"name":")" << widgets[i] << R"("})";
            file << "]}";
        }
        return folder;
    }
};
