#pragma once

#include "app/AppDelegate.h"
#include "app/QvCommon.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "state/AccountDataManger.h"
#include "tests/server/Client.h"
#include "ui/NewHandManger.h"
#include "ui/UIOpenManager.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// The whole game, played by the names of its widgets against the real server, without a window. PICTURES names a folder that
// gets a picture of every screen on the way.
class Journey : public testing::Test {
protected:
    explicit Journey(const std::string& serverOptions = "--seed 7") : server(serverOptions) { start(); }
    ~Journey() override {
        end();
        std::filesystem::remove_all(folder);
    }

    void start() {
        QvCommon::setCurrentServerIp("127.0.0.1:" + std::to_string(server.port()));
        player = std::make_unique<engine::Player>(
            engine::HostOptions{.packageFolder = PACKAGE_FOLDER, .writableFolder = folder, .window = window}, &game);
        player->answerDue = [] { return ClientSocketManger::sharedClientSocketManger()->isAnswerDue(); };
        player->setClock(std::time(nullptr));  // the server's
        player->seed(7);
    }
    void end() {  // as if the program had ended
        player.reset();
        NewHandManger::destroyInstance();
        ClientSocketManger::destroyInstance();
        netSocketManger::destroyInstance();
        AccountDataManger::destroyInstance();
        UIOpenManager::shareUIOpenManager()->Reset();  // or the next player would see the screens of this one
        UIOpenManager::shareUIOpenManager()->m_isOpenWorldMap = false;
    }

    // Frames until the widget can be seen; a journey that gets stuck fails here.
    engine::Widget* until(std::string_view widget, int tag = engine::Player::anyTag, float seconds = 40) {
        for (float time = 0; time < seconds; time += 0.1f) {
            if (engine::Widget* found = player->sees(widget, tag)) return found;
            player->wait(0.1f);
        }
        picture("stuck");
        ADD_FAILURE() << widget << " never came";
        throw std::runtime_error("stuck");
    }
    void press(std::string_view widget, int tag = engine::Player::anyTag) {
        until(widget, tag);
        player->wait(0.3f);  // it may still be growing
        player->press(widget, tag);
    }
    void untilTrue(const std::function<bool()>& condition) {  // in real time: what no answer is awaited for
        for (int i = 0; i < 500 && !condition(); ++i) {
            ::usleep(10000);
            player->wait();
        }
    }
    void untilPushed(std::string_view widget) {
        untilTrue([&] { return player->sees(widget); });
        until(widget);
    }
    int sent(int command) const {  // so many requests of this kind
        const std::string line = "::send ] cmd:" + std::to_string(command) + " ";
        return int(std::ranges::count_if(player->logged, [&](const std::string& one) { return one.find(line) != std::string::npos; }));
    }
    // Whatever takes touches, the topmost last.
    static std::vector<engine::Widget*> pressable() {
        std::vector<engine::Widget*> all;
        if (engine::Stage::scene()) collect(*engine::Stage::scene(), all);
        return all;
    }
    static void collect(engine::Node& node, std::vector<engine::Widget*>& all) {
        if (!node.visible) return;
        const engine::Box view{0, 0, engine::Stage::visible().width, 1280};
        if (auto* widget = engine::as<engine::Widget>(&node); widget && widget->touchable && widget->enabled)
            if (view.contains(widget->worldBox().centre())) all.push_back(widget);
        for (engine::Node* child : node.children()) collect(*child, all);
    }

    // The server's console, about this player: tell("level 30"), which the game learns at the next login.
    void tell(std::string line) {
        line.insert(line.find(' ') + 1, QvCommon::getAccountName() + " ");
        EXPECT_EQ(server.say(line), "ok") << line;
    }
    void give(int item, int count) {
        AccountDataManger& account = *AccountDataManger::sharedAccountDataManger();
        const auto held = [&] {
            return std::pair(account.getItemDataWithIntID(item).m_count, account.getItemNetIDWithConfigID(item).size());
        };
        const auto before = held();
        tell("give " + std::to_string(item) + " " + std::to_string(count));
        untilTrue([&] { return held() != before; });
        if (player->sees("RewardItem")) press("Button_qd_0");
        player->wait(0.2f);
    }
    void picture(const std::string& name) {
        if (const char* to = std::getenv("PICTURES")) {
            std::filesystem::create_directories(std::filesystem::path(std::string(to) + "/" + name).parent_path());
            player->host().savePicture(std::string(to) + "/" + name + ".png");
        }
    }

    // From the login panel into the main city.
    void enterGame() {
        press("Button_6");
        for (int i = 0; i < 400 && !player->sees("skip") && !player->sees("Button_39"); ++i) player->wait(0.1f);
        if (player->sees("skip")) {
            player->wait(3.5f);
            picture("story");
            press("skip");
        }
        until("Button_39");
        if (!isLed) NewHandManger::sharedNewHandManger()->m_isNewHand = false;
        if (player->sees("Button_qd_1")) press(isLed ? "Button_qx_2" : "Button_qd_1");
        player->wait(1);
    }
    void enterAgain() {
        end();
        start();
        press("Button_ok");
        enterGame();
    }
    void closeNotices() {
        press("Button_ok");
        if (player->sees("serverItem", 0)) press("serverItem", 0);
    }

    bool isLed = false;  // through the first steps, by the new player's guide
    // For the next start(). WIDTH=576: on a narrow phone.
    engine::Size window{float(std::getenv("WIDTH") ? std::atoi(std::getenv("WIDTH")) : 720), 1280};
    std::string folder = [] {  // a new one for each test: the store of settings stays open as long as its path
        std::string made = testing::TempDir() + "journey.XXXXXX";
        return ::mkdtemp(made.data()) + std::string("/");
    }();
    ServerProcess server;
    AppDelegate game;
    std::unique_ptr<engine::Player> player;
};
