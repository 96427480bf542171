#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"

#include <random>

namespace {

// Somebody who plays on while answers are late, lost with the connection or refused. Once it is calm again, the game holds
// what the server holds, and every open screen shows what it would show if it were opened again. STORMS says how often, SEED
// where to begin.
class Weather : public Journey, public testing::WithParamInterface<int> {
protected:
    Weather() {
        growRich(GetParam() % 2 ? 500'000 : 3'000);
        for (int i = 0; i < 5; ++i) ask(client_protocol::CP_TAKE_ENERGY);  // so much that none grows
    }

    struct Press {
        std::string widget;
        int tag = 0;
        engine::Point place;
        int taps = 0;
    };
    void tap(const Press& press) {
        engine::Point place = press.place;
        const engine::Widget* const there = engine::Player::takerAt(place);
        if (!there || there->name != press.widget || there->tag != press.tag) {  // it has moved
            const engine::Widget* const moved = player->sees(press.widget, press.tag);
            if (!moved) return;
            place = moved->worldBox().centre();
        }
        for (int i = 0; i < press.taps; ++i) {
            player->touch(place);
            player->lift();
        }
    }
    Press pressSomething() {
        auto all = pressable();
        if (dice() % 4) std::erase_if(all, [](engine::Widget* one) { return !isUseful(*one); });
        engine::Point place;
        const engine::Widget* widget = nullptr;
        for (int i = 0; i < 100 && !(widget && widget->onTouch); ++i) {  // what lies on top there
            const size_t last = dice() % 4 ? std::min<size_t>(all.size(), 30) : all.size();
            if (last == 0) return {};
            place = all[all.size() - 1 - dice() % last]->worldBox().centre();
            widget = engine::Player::takerAt(place);
        }
        if (!widget || !widget->onTouch) return {};
        const Press press{widget->name, widget->tag, place, dice() % 5 ? 1 : 2};
        told += "\n  " + press.widget + " " + std::to_string(press.tag) + (press.taps == 2 ? " twice" : "");
        tap(press);
        return press;
    }

    // How many requests went out since then, and whether they only asked for something to look at.
    std::pair<int, bool> asked(size_t from) {
        using namespace client_protocol;
        static const std::set<int> looks = {
            CP_LOAD_ROLE, CP_LOAD_STATUS, CP_LOAD_PURCHASE, CP_LOAD_HERO, CP_LOAD_TEAM, CP_LOAD_ITEM, CP_LOAD_TAVERN, CP_LOAD_MARKET,
            CP_LOAD_TOWER, CP_LOAD_SIGN, CP_LOAD_EMAIL, CP_LOAD_TASK, CP_LOAD_ARENA, CP_LOAD_ARENAROLE, CP_RANK_ARENA, CP_ARENA_RECORD,
            CP_LOAD_PATA, CP_LOAD_PRISON, CP_TEXT_PRISON, CP_LOAD_ACHIEVEMENT, CP_LOAD_WORLDBOSS, CP_RANK_WORLDBOSS, CP_LOAD_DEVIL,
            CP_LOAD_TEAMMATE, CP_LOAD_COMMISSION, CP_RANK_DEVIL, CP_LOAD_TALK, CP_LOAD_PLAYER, CP_LOAD_FRIEND, CP_LOAD_FRIEND_APPLY};
        std::pair<int, bool> all{0, true};
        for (const std::string_view mark = "::send ] cmd:"; from < player->logged.size(); ++from) {
            const size_t at = player->logged[from].find(mark);
            if (at == std::string::npos) continue;
            ++all.first;
            all.second &= looks.contains(std::atoi(player->logged[from].c_str() + at + mark.size()));
        }
        return all;
    }

    // Presses on until answers are due, and then until one more press asks for nothing.
    void storm() {
        enum { IsLate, IsLost, IsRefused, ServerFalls, kinds };
        static const char* const names[] = {"late", "lost", "refused", "the server falls"};
        const int kind = int(dice() % kinds);
        told += std::string("\n ") + names[kind];
        if (kind == IsRefused) {  // what the game believes to have is spent
            account().m_gold += 9'000'000;
            account().m_diamond += 9'000'000;
        }
        server.hold(true);
        player->waitsForAnswers = false;
        looked.clear();
        bool isDue = false, goesOn = true;
        for (int presses = 5; presses > 0 && goesOn; --presses) {
            const size_t before = player->logged.size();
            const Press press = pressSomething();
            player->wait(dice() % 3 ? 0.7f : 4);
            const auto [requests, onlyLooks] = asked(before);
            if (requests) told += " asks";
            if (onlyLooks && press.taps) looked.push_back(press);
            goesOn = requests || !isDue;
            isDue |= requests > 0;
        }
        if (kind == IsRefused) {
            server.hold(false);
            player->waitsForAnswers = true;
            calm();
            if (!QvCommon::getUiPtrByName("MainCityScence")) return enterAgain();  // a battle asks for it when it has ended
        }
        ::usleep(5000);
        if (kind == ServerFalls) server.restart();
        else if (kind != IsLate) ClientSocketManger::sharedClientSocketManger()->reconnect();
        server.hold(false);
        if (kind == ServerFalls) {
            untilPushed("Button_qd_0_0");
            press("Button_qd_0_0");
        }
        player->waitsForAnswers = true;
        calm();
    }
    void calm() {  // answers lead to questions; a sweep has many
        player->wait(0.5f);
        size_t before;
        do {
            before = player->logged.size();
            ask(client_protocol::CP_LOAD_STATUS);
            player->wait(2.5f);
        } while (asked(before).first > 1);
    }

    Texts textsAndAccount() {
        for (const char* draft : {"UiCamp", "UIUserDetails"}) QvCommon::CloseUiByName(draft);  // they keep it when they go
        player->wait(3);  // notices fade
        Texts all = allTexts();
        if (all.contains("UIHeroDetails")) all.erase("UiHeroSet");  // which fills its list when that one closes
        all["account"] = books().lines;
        return all;
    }
    // Some of these presses have chosen what the screens show; others came while a screen was waiting, or would do more by now.
    void openAgain(const Place& place, unsigned chosen) {
        enterAgain();
        open(place);
        player->wait(1);
        for (size_t i = 0; i < looked.size(); ++i) {
            if (!(chosen >> i & 1)) continue;
            tap(looked[i]);
            player->wait(0.7f);
        }
        player->wait(0.5f);
    }
    std::string foundWrong(const Place& place) {
        const Texts now = textsAndAccount();
        if (now.contains("UIHeroEquipIntensify")) looked.push_back({"Button_qh", -1, {}, 1});  // its tab stays, though done with
        std::string least;
        for (unsigned chosen = 0; chosen < 1u << looked.size(); ++chosen) {
            openAgain(place, chosen);
            const Texts again = textsAndAccount();
            Texts before, after;  // the screens that are open both times: no result, no notice
            for (const auto& [screen, texts] : now)
                if (again.contains(screen)) before[screen] = texts, after[screen] = again.at(screen);
            const std::string wrong = differences(before, after);
            if (wrong.empty()) return "";
            if (least.empty() || wrong.size() < least.size()) least = wrong;
        }
        return least;
    }

    std::mt19937 dice;
    std::vector<Press> looked;  // the presses of this storm that changed nothing
    std::string told;
};

TEST_P(Weather, PassesAndLeavesNothingWrong) {
    const int seed = given("SEED", 0) + GetParam();
    dice.seed(uint32_t(seed));
    for (int storms = given("STORMS", 10); storms > 0; --storms) {
        const Place& place = places()[dice() % places().size()];
        told = "seed " + std::to_string(seed) + ", " + std::to_string(storms) + " to go: " + place.screen;
        QvCommon::CloseAllOpenedUi("");
        open(place);
        player->wait(1);
        storm();
        EXPECT_EQ(foundWrong(place), "") << told;
    }
}
INSTANTIATE_TEST_SUITE_P(Seeds, Weather, testing::Range(1, 4));

}  // namespace
