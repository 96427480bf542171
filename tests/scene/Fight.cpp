/*
 * Plays battles of the real game against a server that is only pretended. The constructor sets up
 * answers for the handshake and the socket, reads the tables and connects; own(), opponent() and
 * thrones() then fill the account, and enter() builds the battle from it. Commands from the game
 * are collected in sent, where untilOver() looks for the end, while reply() sends messages the
 * other way. The managers are shared by the whole process, so the destructor takes them down.
 */
#include "tests/scene/Fight.h"

#include "engine/net.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "ui/Shorthand.h"
#include "ui/UIOpenManager.h"

#include <unistd.h>

using namespace client_protocol;

// Lowest byte first and always four bytes: 258 becomes 2, 1, 0, 0.
static std::string numberBytes(int number) { return {char(number), char(number >> 8), char(number >> 16), char(number >> 24)}; }

std::string Fight::folder() {
    // The process number keeps tests that run at the same time out of each other's files.
    const auto path = std::filesystem::temp_directory_path() / ("fight_" + std::to_string(::getpid()));
    std::filesystem::create_directories(path);
    return path.string() + "/";
}

Fight::Fight(uint32_t seed) : player({.packageFolder = PACKAGE_FOLDER, .writableFolder = folder()}) {
    player.seed(seed);
    player.waitsForAnswers = false;
    player.answerHttp = [](const std::string&) {
        // The leading 0 marks the opening packet of Engine.IO, which offers the change to a
        // websocket; the body puts the packet's length and a colon before it.
        const std::string open = R"(0{"sid":"a","upgrades":["websocket"],"pingInterval":25000,"pingTimeout":60000})";
        HttpReply reply;
        reply.succeeded = true;
        reply.status = 200;
        reply.body = std::to_string(open.size()) + ":" + open;
        return reply;
    };
    player.onSocketText = [this](const std::string& text) {
        // The change to the websocket is complete only after this probe is answered.
        if (text == "2probe") player.socketSays("3probe");
        // "b4" marks a binary message written as base64; other texts are no commands.
        if (!text.starts_with("b4")) return;
        const std::string frame = bytesOfBase64(text.substr(2)).value_or("");
        if (frame.size() < 40) return;
        // The casts keep a byte above 127 from turning negative and filling the upper bits. The
        // message proper starts after 40 bytes: command, status and 32 more, the same layout
        // reply() writes.
        sent.push_back({uint8_t(frame[0]) | uint8_t(frame[1]) << 8, frame.substr(40)});
        // Answered at once with an empty team. The request stays in sent, which is why untilOver()
        // has to pass over it.
        if (sent.back().command == CP_REFRESH_TEAM) reply(CP_REFRESH_TEAM, Cmd::Team());
    };
    tables().readAll();
    if (account().m_allHeroIds.empty()) account().initHeroWithConfig();
    connect();
}
Fight::~Fight() {
    // An empty scene replaces the battle, and the wait lets that happen while the managers still
    // exist.
    Stage::show(make<Scene>());
    player.wait();
    ClientSocketManger::destroyInstance();
    netSocketManger::destroyInstance();
    AccountDataManger::destroyInstance();
    UIOpenManager::shareUIOpenManager()->Reset();
    UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
}

void Fight::connect() {
    netSocketManger::sharednetSocketManger()->setServerUrl("http://127.0.0.1:1");
    ClientSocketManger::sharedClientSocketManger()->connectSocket();
    player.wait(0.2f);
}
// The byte 4 in front marks a message; 4 + 4 + 32 bytes of header follow, then the message itself.
void Fight::reply(int command, const google::protobuf::Message& message, int status) {
    player.socketSays('\4' + numberBytes(command) + numberBytes(status) + std::string(32, 't') + message.SerializeAsString());
}

// --- Teams

Cmd::Hero Fight::hero(int card, int level, int star, int quality) {
    Cmd::Hero hero;
    hero.set_id(card);
    hero.set_tid(card);
    hero.set_level(level);
    hero.set_advlv(star);
    hero.set_qualv(quality);
    // Six skills at half the hero's level, rounded down but at least 1: level 31 gives 15, level 1
    // gives 1.
    for (int skill = 0; skill < 6; ++skill) hero.add_list()->set_level(std::max(1, level / 2));
    return hero;
}

// Makes exactly five places, filled up with "0": {7, 9} becomes "7", "9", "0", "0", "0", and a
// sixth card is cut off.
static std::vector<std::string> texts(const std::vector<int>& cards) {
    std::vector<std::string> all;
    for (const int card : cards) all.push_back(std::to_string(card));
    all.resize(5, "0");
    return all;
}

// A card of 0 is an empty place: it adds no hero but keeps its position in both line-ups.
void Fight::own(const std::vector<int>& cards, int level, int star, int quality) {
    Cmd::HeroList list;
    for (const int card : cards)
        if (card) *list.add_list() = hero(card, level, star, quality);
    account().initHeroList(list);
    account().setNomalLineup(texts(cards));
    account().setFightLineup(texts(cards));
}
// Gives the arena and the prison the same team, so either kind of battle finds it. Seats keep
// their zeros, while the hero lists leave them out.
void Fight::opponent(const std::vector<int>& cards, int level) {
    Cmd::ArenaRole_List arena;
    Cmd::ArenaRole& role = *arena.add_list();
    role.set_uid("rival");
    Cmd::PrisonEnter_Response prison;
    for (const int card : cards) {
        role.add_seat(card);
        prison.add_seat(card);
        if (card) *role.add_hlist() = *prison.add_hlist() = hero(card, level, 1, 3);
    }
    account().initOpponentFromNet(arena);
    account().initPrisonEnterFromNet(prison);
}
void Fight::thrones(const std::vector<int>& cards, int level) {
    Cmd::EnterDevil_Response reply;
    for (size_t i = 0; i < cards.size(); ++i) {
        // Empty seats are set too, so that none keeps a card from an earlier call.
        account().initThroneEnterSeat(cards[i], int(i));
        if (cards[i]) *reply.add_hlist() = hero(cards[i], level, 1, 3);
    }
    account().initThroneEnterDataFromNet(reply);
}

// Collected once, at the first call, and kept for the whole process; the tables must have been
// read by then, as the constructor does.
const std::vector<int>& Fight::heroes() {
    static const std::vector<int> all = [] {
        std::vector<int> cards;
        for (const int card : tables().card_attribute_sys.ids())
            if (card < 1100) cards.push_back(card);
        return cards;
    }();
    return all;
}
const std::vector<int>& Fight::stages() {
    static const std::vector<int> all = tables().checkpoints_sys.ids();
    return all;
}

// --- The battle

WarScenceLayer& Fight::enter(int id, int warType) {
    auto& scene = make<Scene>();
    war = WarScenceLayer::createWarWithMapID(id, warType);
    if (!war) throw Fault("no battle");
    scene.add(war);
    Stage::show(scene);
    // Lets the scene come on before the caller gets the battle.
    player.wait();
    return *war;
}

// Moves the game on in tenths of a second until a command other than a team refresh is in sent, or
// the time is up. Since sent is not emptied here, such a command from earlier ends it after the
// first step.
bool Fight::untilOver(float seconds) {
    bool begun = false;
    for (float time = 0; time < seconds && war; time += 0.1f) {
        player.wait(0.1f);
        // war can become null during the wait. Remembering that the battle was once unlocked tells
        // one that was left from one that never began.
        begun |= war && !war->m_isWarLocked;
        const auto isResult = [](const Request& request) { return request.command != CP_REFRESH_TEAM; };
        if (std::any_of(sent.begin(), sent.end(), isResult)) return true;
    }
    return begun && !war;  // it was left without a command
}

// Writes each unit as card:health@x,y and an empty place as "-", our side first, so two runs can
// be compared as text. Needs a battle that is still there.
std::string Fight::course() {
    std::string text;
    for (const Units& side : {war->getOurHeroVector(), war->getEnemyHeroVector()})
        for (BaseSprite* unit : side)
            text += unit ? formatted("%d:%d@%.2f,%.2f ", unit->m_cardId, unit->m_bloodBar->m_hp, unit->position.x, unit->position.y) : "- ";
    return text;
}
