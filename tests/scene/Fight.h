/*
 * Runs real battles for the tests and plays both the person at the screen and the game server. The
 * constructor logs in and connects the socket; own, opponent and throneTeam fill the account data
 * from which enter builds a battle, and untilResult lets time pass until it is over. Each command
 * the client sends reaches hear, which stores it in sent and answers at once with an empty
 * message, unless it is the result of a battle: that one waits until the test calls reply. Since
 * isOver looks into sent, a result left there from one battle also ends the wait of the next.
 */
#pragma once

#include "battle/scene/WarScenceLayer.h"
#include "battle/units/BaseSprite.h"
#include "engine/files.h"
#include "engine/net.h"
#include "engine/player.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

#include <algorithm>
#include <filesystem>
#include <random>
#include <unistd.h>

// Battles on the real tables, without a window and as fast as they go. The game server is played in place: it takes
// every command and answers when the test says so.
//     Fight fight;
//     fight.own({1002, 1001});
//     fight.enter(400101, StageWar);
//     fight.untilResult();
class Fight {
public:
    explicit Fight(uint32_t seed = 1, engine::Size window = {720, 1280})
        : player({.packageFolder = PACKAGE_FOLDER, .writableFolder = folder(), .window = window}) {
        engine::Stage::setDesign({720, 1280}, engine::Fit::Height);
        player.seed(seed);
        player.waitsForAnswers = false;
        // The body has the form of an Engine.IO handshake: the length, a colon and the open
        // packet. The length counts the leading 0 too, so this one begins with 78:0. The callbacks
        // must be set before connectSocket, because connecting already uses them.
        player.answerHttp = [](const std::string&) {
            const std::string open =
                R"(0{"sid":"a","upgrades":["websocket"],"pingInterval":25000,"pingTimeout":60000})";
            engine::HttpReply reply;
            reply.succeeded = true;
            reply.status = 200;
            reply.body = engine::formatted("%d:%s", open.size(), open);
            return reply;
        };
        player.onSocketText = [this](const std::string& text) { hear(text); };

        // What the log-in leaves behind for the whole run.
        for (const char* sheet : {"plist/skill_iconPlist.plist", "plist/equipPlist.plist", "plist/itemIconPlist.plist",
                                  "plist/HeroIconPlist.plist", "uiplist/fram0.plist"})
            QvCommon::RetainSpriteFrames(sheet, 1);
        tables().readAll();
        if (account().m_allHeroIds.empty()) account().initHeroWithConfig();
        account().m_skipStageIntro = true;
        netSocketManger::sharednetSocketManger()->setServerUrl("http://127.0.0.1:1");
        ClientSocketManger::sharedClientSocketManger()->connectSocket();
        player.wait(0.2f);
    }
    // An empty scene replaces the battle first, and one wait lets it go, while the managers that
    // it uses still exist. Destroying these makes the next Fight of the same process start from a
    // fresh account and connection.
    ~Fight() {
        engine::Stage::show(engine::make<engine::Scene>());
        player.wait();
        ClientSocketManger::destroyInstance();
        netSocketManger::destroyInstance();
        AccountDataManger::destroyInstance();
        UIOpenManager::shareUIOpenManager()->Reset();
        UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
        engine::Settings::clear();
    }

    // --- teams by card; 0: an empty place
    void own(const std::vector<int>& cards, int level = 10) {  // in every line-up
        Cmd::HeroList list;
        std::vector<std::string> lineup;
        for (const int card : cards) {
            if (card) *list.add_list() = hero(card, level);
            lineup.push_back(std::to_string(card));
        }
        // Fills up to five places: {1002, 0, 1001} becomes 1002, 0, 1001, 0, 0, while the hero
        // list holds just the two cards. A sixth card would be cut off here.
        lineup.resize(5, "0");
        account().initHeroList(list);
        account().setNomalLineup(lineup);
        account().setFightLineup(lineup);
    }
    void opponent(const std::vector<int>& cards, int level = 10) {  // in the arena, the prison and its revolts
        Cmd::ArenaRole_List arena;
        Cmd::ArenaRole& role = *arena.add_list();
        role.set_uid("rival");
        Cmd::PrisonEnter_Response prison;
        for (const int card : cards) {
            role.add_seat(card);
            prison.add_seat(card);
            // Assigns from right to left, so one hero goes into both messages. An empty place
            // keeps its seat as 0 but has no entry among the heroes.
            if (card) *role.add_hlist() = *prison.add_hlist() = hero(card, level);
        }
        account().initOpponentFromNet(arena);
        account().initPrisonEnterFromNet(prison);
    }
    void throneTeam(const std::vector<int>& cards, int level = 10) {
        Cmd::EnterDevil_Response reply;
        for (size_t i = 0; i < cards.size(); ++i) {
            account().initThroneEnterSeat(cards[i], int(i));
            if (cards[i]) *reply.add_hlist() = hero(cards[i], level);
        }
        account().initThroneEnterDataFromNet(reply);
    }
    static std::vector<int> heroes() {  // the cards that players can own
        std::vector<int> cards = tables().card_attribute_sys.ids();
        // Ids from 1100 up go; the monsters of the tests' stages, such as 1501, lie there.
        std::erase_if(cards, [](int card) { return card >= 1100; });
        return cards;
    }

    // --- the battle
    WarScenceLayer& enter(int id, int warType, LineUpMode team = LineUpMode::MainTeam) {
        QvCommon::LoadingScene(SceneWar, id, warType, true, team);
        player.wait();
        // The link becomes null when the layer is destroyed, which is how isOver and leaves notice
        // that the battle has gone.
        war = engine::as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer);
        if (!war) throw engine::Fault("there is no battle");
        return *war;
    }
    bool isOver() { return !war || result() || player.sees("CopyLose"); }  // some defeats need no server
    bool untilResult(float seconds = 400) {
        // Returns false when the time is up first. The default allows about 4000 steps of 0.1 s.
        for (float time = 0; time < seconds && !isOver(); time += 0.1f) player.wait(0.1f);
        return isOver();
    }
    // The result has come: the player leaves by the screen that shows it.
    bool leaves() {
        // Presses at most one button in a round and then looks again, since a press may change the
        // screen. It gives up after 100 rounds of 0.2 s.
        for (int i = 0; i < 100 && war; ++i) {
            for (const char* leave : {"button2", "Button_16"}) {
                engine::Widget* const button = player.sees(leave);
                if (!button) continue;
                player.touch(button->worldBox().centre());
                player.lift();
                break;
            }
            player.wait(0.2f);
        }
        return !war;
    }
    // Needs a living battle. An empty place is written as a dash, so equal texts mean the same
    // cards on the same places, with equal blood and positions equal to two decimals.
    std::string course() const {  // who stands where, with how much blood
        std::string text;
        for (const Units& side : {war->getOurHeroVector(), war->getEnemyHeroVector()})
            for (BaseSprite* unit : side)
                text += unit ? engine::formatted("%d:%d@%.2f,%.2f ", unit->m_cardId, unit->m_bloodBar->m_hp,
                                                 unit->position.x, unit->position.y)
                             : "- ";
        return text;
    }

    // --- the server
    struct Request {
        int command;
        std::string body;
    };
    // Declared before player and therefore destroyed after it, so hear can still store while the
    // player is being taken down.
    std::vector<Request> sent;
    // Searches from the back. The pointer leads into sent and goes stale when that is cleared or
    // another command arrives.
    const Request* result() const {  // the latest result of a battle, or null
        using namespace client_protocol;
        const int commands[] = {CP_TOWER_RESULT,  CP_RESULT_ARENA,     CP_RESULT_LEVEL, CP_RESULT_PRISON,
                                CP_REVOLT_RESULT, CP_RESULT_WORLDBOSS, CP_RESULT_DEVIL};
        const auto found = std::find_if(sent.rbegin(), sent.rend(),
                                        [&](const Request& one) { return std::ranges::count(commands, one.command); });
        return found == sent.rend() ? nullptr : &*found;
    }
    void reply(int command, const google::protobuf::Message& message, int status = 0) {
        // Lowest byte first: 258 becomes 2, 1, 0, 0.
        const auto bytes = [](int number) {
            return std::string{char(number), char(number >> 8), char(number >> 16), char(number >> 24)};
        };
        // After the leading byte come 4 bytes of command, 4 of status and 32 of filling, the same
        // 40 that hear cuts off before the body.
        player.socketSays('\4' + bytes(command) + bytes(status) + std::string(32, 't') + message.SerializeAsString());
    }

private:
    static Cmd::Hero hero(int card, int level) {
        Cmd::Hero hero;
        hero.set_id(card);
        hero.set_tid(card);
        hero.set_level(level);
        hero.set_advlv(1);
        hero.set_qualv(3);
        // Half the hero's level, but at least 1: level 10 gives 5, and level 1 would give 0
        // without the max.
        for (int skill = 0; skill < 6; ++skill) hero.add_list()->set_level(std::max(1, level / 2));
        return hero;
    }
    void hear(const std::string& text) {
        // The client's test of the new socket, which has to be answered before it moves over from
        // HTTP.
        if (text == "2probe") player.socketSays("3probe");
        if (!text.starts_with("b4")) return;
        const std::string frame = engine::bytesOfBase64(text.substr(2)).value_or("");
        if (frame.size() < 40) return;
        sent.push_back({uint8_t(frame[0]) | uint8_t(frame[1]) << 8, frame.substr(40)});
        // The command was just appended, so result() points at it exactly when it is a result
        // itself. An older result further up does not hold back this answer.
        if (result() != &sent.back()) reply(sent.back().command, Cmd::Team());
    }
    static std::string folder() {
        // The process id keeps test programs that run side by side out of each other's files.
        const auto path = std::filesystem::temp_directory_path() / ("fight_" + std::to_string(::getpid()));
        std::filesystem::create_directories(path);
        return path.string() + "/";
    }

public:
    engine::Player player;
    engine::Link<WarScenceLayer> war;
};
