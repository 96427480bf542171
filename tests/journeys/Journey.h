#pragma once

#include "app/AppDelegate.h"
#include "app/QvCommon.h"
#include "engine/data.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "state/AccountDataManger.h"
#include "tests/server/Client.h"
#include "tests/state/Books.h"
#include "ui/NewHandManger.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <gtest/gtest.h>
#include <set>
#include <unistd.h>

// The whole game, played by the names of its widgets against the real server, without a window. PICTURES names a folder that
// gets a picture of every screen on the way.
class Journey : public testing::Test {
protected:
    explicit Journey(const std::string& serverOptions = "--seed 7") : server(serverOptions) {
        server.say("time +" + std::to_string(ahead));
        start();
    }
    ~Journey() override {
        end();
        std::filesystem::remove_all(folder);
    }

    void start() {
        QvCommon::setCurrentServerIp("127.0.0.1:" + std::to_string(server.port()));
        player = std::make_unique<engine::Player>(
            engine::HostOptions{.packageFolder = PACKAGE_FOLDER, .writableFolder = folder, .window = window}, &game);
        player->answerDue = [] { return ClientSocketManger::sharedClientSocketManger()->isAnswerDue(); };
        player->setClock(std::time(nullptr) + ahead);  // the server's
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
    void later(int seconds) {  // the server's clock; the game learns it at the next start()
        EXPECT_EQ(server.say("time +" + std::to_string(seconds)), "ok");
        ahead += seconds;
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
    // What can be read and pressed, by screen, but for countdowns and the arena's opponents, who are always new.
    using Texts = std::map<std::string, std::multiset<std::string>>;
    static Texts allTexts() {
        Texts all;
        const std::function<void(engine::Node&, std::string)> look = [&](engine::Node& node, std::string screen) {
            if (!node.visible || node.name.starts_with("Image_7") || node.name == "labelDialog") return;
            if (const auto* const own = engine::as<BaseUILayer>(&node)) screen = own->m_uiName;
            auto* const widget = engine::as<engine::Widget>(&node);
            if (widget && !node.name.empty() && widget->text().find(':') == std::string::npos)
                all[screen].insert(node.name + "=" + widget->text() + (widget->enabled && !widget->grey ? "" : " (off)"));
            for (engine::Node* child : node.children()) look(*child, screen);
        };
        look(*engine::Stage::scene(), "");
        return all;
    }
    static std::string differences(Texts now, Texts again) {
        std::string all;
        for (const auto& [screen, texts] : again) now[screen];
        for (const auto& [screen, texts] : now) {
            const auto list = [&, &screen = screen](const char* what, const auto& some, const auto& others) {
                std::vector<std::string> more;
                std::ranges::set_difference(some, others, std::back_inserter(more));
                for (const std::string& one : more) all += "\n" + screen + what + one;
            };
            list(" is stale: ", texts, again[screen]);
            list(" misses: ", again[screen], texts);
        }
        return all;
    }

    void ask(int command) {  // its answer comes after all others that are due
        ClientSocketManger::sharedClientSocketManger()->send("", command);
        player->wait(0.5f);
    }
    Books books() {
        for (const int onlyByScreens : {client_protocol::CP_LOAD_WORLDBOSS, client_protocol::CP_LOAD_ARENA}) ask(onlyByScreens);
        return ownBooks();
    }

    // What costs or gives something, and the way there.
    static bool isUseful(const engine::Widget& widget) {
        static const std::set<std::string> all = {
            "Button_sj_0", "Button_sx", "Button_sj", "btn_lvup", "btn_qh", "btn_qh_all", "btn_yjqh", "panel_item", "Button_xx", "Button_jn",
            "btn_fram", "Button_fram", "Button_hc", "btn_back", "btn_close",                                             // heroes
            "Button_qd", "Button_cs", "Button_101", "Button_36", "item_btn", "Button_18", "Button_18_0", "Button_17",    // the bag
            "button2", "button2_0", "btn_ok", "btn_ok_0", "btn_sure", "btn_sell_0", "buttonBuy", "item", "Button_sx_0",  // shops
            "Button_gmy", "Button_gms", "Button_gmy_0", "Button_gms_0_1", "Button_gms_0",
            "Button_finish", "Button_2", "Button_cl_0", "Button_detail", "button_receive", "Button_close", "Button_86", "Button_87",
            "btn_delete", "Button_fchl",
            "Button_40", "Button_56", "Button_57", "Button_cz", "Button_sd", "Button_rf", "Button_rf_0", "Button_01_0", "Button_01_3",
            "Button_40_0", "Btn_onekey_0", "Button_95_0", "Button_sswj", "Panel_94", "Button_dz", "Button_tx"};
        return all.contains(widget.name);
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

    // A city where everything is open.
    void growRich(int wealth = 500'000) {
        closeNotices();
        enterGame();
        tell("level 60");
        tell("won 400312");
        tell("pay 613005");
        for (const int hero : {1001, 1003, 1004, 1005, 1008, 1009, 1013, 1017, 1020}) tell("give " + std::to_string(101000 + hero) + " 1");
        for (const int item : {100101, 100103, 100104, 100107, 101002, 101010, 103001, 103002, 104001, 104003, 104011, 104012, 104013})
            tell("give " + std::to_string(item) + " 500");
        for (int place = 0; place < 6; ++place) tell("give " + std::to_string(300001 + place) + " 2");
        for (const int money : {100109, 100110, 100111, 100112, 100113}) tell("give " + std::to_string(money) + " " + std::to_string(wealth));
        tell("heroes 50");
        enterAgain();
    }
    // Screens by name, with what opens them.
    struct Place {
        const char* screen;
        std::vector<std::string> data = {"0"};
    };
    static const std::vector<Place>& places() {
        static const std::vector<Place> all = {
            {"UICompExchange"}, {"UICopyMain", {"1", "1", "0", "rw06"}}, {"UICopyMain", {"11", "406901", "1"}}, {"UICopyPrompt"},
            {"UIDevilExchange"}, {"UIDevilTower"}, {"UIShijieBoss"}, {"UIshijieditu1", {"-1"}}, {"UIshouliedadian1"}, {"UIWarehouse"},
            {"UIWarehouseC01", {"101002"}}, {"UIWarehouseC01", {"300401"}}, {"UIHeroEquipIntensify", {"0", "1002", "0", "1"}},
            {"UIHeroProperty", {"1002"}}, {"UIHeroSkill", {"1002"}}, {"UIWarehouseC06", {"100101", "3"}}, {"UIPrison"}, {"UITask"},
            {"UITask2"}, {"UIActivity"}, {"UIGemForGold"}, {"UILv2Cope01"}, {"UILv2Cope02"}, {"UIRecharge"}, {"UIUserDetails"},
            {"UiCamp", {"rw00"}}, {"UIHeroAscendingOK", {"300001", "300101"}}, {"UIxiangqing", {"1017"}}, {"UIyingxiongpu"},
            {"UIHeroDetails", {"1002"}}, {"UiHeroSet"}, {"Button_23"}, {"Button_30"}, {"Button_31"}, {"Button_31_0_1"}, {"Button_34"},
            {"Button_35"}, {"Button_40"}};
        return all;
    }
    static void open(const Place& one) {
        const Hold<Object> conf = one.data.size() > 1 ? dataOf(one.data) : dataOf(one.data[0]);
        UIObjectManger::GotoAssignUi(one.screen, conf, QvCommon::getUiPtrByName("MainCityScence"));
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

    static int given(const char* name, int otherwise) {  // for longer runs
        const char* const text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    }

    // Always the same Wednesday. CLOCK=2000073300: shortly before its midnight.
    int64_t ahead = given("CLOCK", 2'000'000'000) - std::time(nullptr);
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
