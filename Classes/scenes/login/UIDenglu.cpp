/*
 * Runs the log-in screen and the chain of steps from there into the city. loginSDKOK() connects,
 * the netstate event starts the reading of the tables, updateBar() waits for its end and
 * loadDataEnd() asks for the role. From then on a reply asks for the next piece of data, as set up
 * in linkReplies(), until the tavern's reply opens the city. expectAnswer() limits a wait for the
 * server to ten seconds, and giveUp() is the way back to the buttons from any step.
 */
#include "scenes/login/UIDenglu.h"

#include "app/ObserverManger.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "net/HttpManager.h"
#include "scenes/login/TableLoading.h"
#include "scenes/login/UILv2Interface01.h"
#include "scenes/login/UIZhuCe.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

using namespace client_protocol;

static constexpr int loginTag = 123546;
static constexpr const char* chosenServer = "key_select_server_id";
static constexpr Within patience{10};  // for any answer on the way into the city

Scene* UIDenglu::createScene() {
    auto& scene = make<Scene>();
    scene.add(create(0));
    return &scene;
}
UIDenglu* UIDenglu::onStage() { return Stage::scene() ? Stage::scene()->child<UIDenglu>(loginTag) : nullptr; }

bool UIDenglu::init() {
    log("UIDenglu::init..");
    tag = loginTag;
    name = "UIDenglu";
    // Icons and frames stay loaded for the whole run.
    for (const char* sheet : {"plist/skill_iconPlist.plist", "plist/equipPlist.plist", "plist/itemIconPlist.plist", "uiplist/fram0.plist",
                              "plist/HeroIconPlist.plist"})
        QvCommon::RetainSpriteFrames(sheet, 1000);
    if (!openLayout("Denglu", {.darkens = false, .comesBack = false})) return false;
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "gamelog.png");
    auto& behind = make<Image>("gamelog.png");
    behind.position = {Stage::visible().width / 2, 640};
    add(behind, -1);

    LocalDataManger& tables = ::tables();
    // A few tables are read here at once; the full set waits for TableLoading, after the
    // connection is made.
    tables.readConfigtab_role_name_sysData();
    tables.readConfigtab_role_icon_dataData();
    tables.readConfigtab_system_open_sysData();
    tables.readConfigtab_server_configurationData();
    tables.readConfigtab_chanel_idData();
    tables.readConfigtab_language_Data();

    press("Button_5", [this] { SendGetServerListHttp(); });
    press("Button_6", [] {
        if (isReadyToLogIn()) SendLoginHttp();
    });
    press("Button_account", [this] {
        if (!isReadyToLogIn()) return;
        // Ends an attempt that is still under way, so that its answer does not arrive behind the
        // account screen.
        giveUp();
        add(UIZhuCe::create());
    });
    at("Label_7").setText(" ");
    at("ProgressBar_43").percent = 1;
    linkReplies();
    // With no server chosen yet the number is below 1, and setServer() fetches the list instead.
    setServer(Settings::number(chosenServer));
    getNetNotice();
    return true;
}

void UIDenglu::onEnter() {
    Screen::onEnter();
    giveUp();  // before the end of the session can be heard: one that is over must not ask to be connected again
    ObserverManger::shareObserverManger()->registerCallBackEvent("netstate", this, &UIDenglu::ClientNetStateChangeCallBack);
}

void UIDenglu::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("netstate", this, &UIDenglu::ClientNetStateChangeCallBack);
    Screen::onExit();
}

// Panel_41 is also the record of the state: isAnswerDue() reads whether it is visible. Whoever
// shows or hides it elsewhere changes that answer.
void UIDenglu::setLayoutForLogin(bool login) {
    at("Panel_41").visible = !login;
    at("Panel_46").visible = at("Panel_46").enabled = login;
}

void UIDenglu::setServer(int id) {
    if (id < 1) return SendGetServerListHttp();
    const std::string server = Settings::text("ServerName");
    // The number comes from the settings and not from id, so they have to be written before this
    // is called. Server 901005 is shown as 5.
    at("Label_7").setText(std::to_string(Settings::number(chosenServer) - 901000) + words(10060) + (server.empty() ? " " : server));
}

bool UIDenglu::isReadyToLogIn() {
    if (!QvCommon::getSdkInitStatus()) return false;
    if (QvCommon::getSdkChannelName() == "qv") QvCommon::setSdkLoginStatus(true);
    // If the SDK answers only later, this returns false, and GameSdkCallback::OnLoginSuc() sends
    // the log-in request itself, with no second press of the button.
    if (!QvCommon::getSdkLoginStatus()) QvCommon::sdkLogin();
    return QvCommon::getSdkLoginStatus();
}

// --- waiting

bool UIDenglu::isAnswerDue() { return at("Panel_41").visible; }

void UIDenglu::expectAnswer() {
    setLayoutForLogin(false);
    // The timer has a name so that cancel("answer") can stop it and leave the other timers alone.
    after(patience.seconds, {"answer", [this] {
        giveUp();
        toast(words(10393));
    }});
}

// Can be called at any step, even when nothing is going on. A reading of the tables is not
// stopped: the next attempt finds it in TableLoading::start() and waits for the same one.
void UIDenglu::giveUp() {
    cancelTimers();
    HttpManager::shareHttpManager()->removeTagCallBack(accountTag);
    ClientSocketManger::sharedClientSocketManger()->endSocket();
    setLayoutForLogin(true);
}

void UIDenglu::refused(int command) {
    giveUp();
    if (command != CP_UPDATE_ROLE) return;
    // Without a name the role is not sent again with the next attempt. The figure is kept, so the
    // form opens with it.
    m_newRole.clear_name();  // it may be taken
    add(UILv2Interface01::create(m_newRole.figure()));
}

// --- the connection

void UIDenglu::createRole(const std::string& name, int figure) {
    // Only noted here. It can be sent once the connection stands and the server has answered
    // CP_LOAD_ROLE.
    m_newRole.set_name(name);
    m_newRole.set_figure(figure);
    loginSDKOK();
}

void UIDenglu::loginSDKOK() {
    log("loginSDKOK");
    if (!QvCommon::getSdkLoginStatus()) return;
    expectAnswer();
    ClientSocketManger::sharedClientSocketManger()->connectSocket();
}

void UIDenglu::ClientNetStateChangeCallBack(std::string, Object* state) {
    // Anything but Connected, so Failed and Closed alike, ends the attempt.
    EventType(numberOf(state)) == EventType::Connected ? loadingGameStartForServer() : giveUp();
}

// --- the tables

void UIDenglu::loadingGameStartForServer() {
    setLayoutForLogin(false);
    // The ten seconds are meant for the server. Reading the tables may take longer and must not
    // count as a missing answer.
    cancel("answer");
    at("Label_45").setText(words(10062));
    TableLoading::start();
    // The first call comes at once, so the bar does not show an old value and tables that are
    // ready cause no wait.
    every(0.1f, &UIDenglu::updateBar, {.first = 0});
}

void UIDenglu::updateBar() {
    at("ProgressBar_43").percent = float(TableLoading::percent());
    if (!TableLoading::isDone()) return;
    // Cancelled before going on, or loadDataEnd() would run again with the next tick.
    cancel(&UIDenglu::updateBar);
    loadDataEnd();
}

// --- the player

void UIDenglu::loadDataEnd() {
    log("load resources end...");
    follow(CP_LOAD_ROLE);
    account().initHeroWithConfig();
}

void UIDenglu::follow(int command) {
    expectAnswer();
    ask(command, patience);
}

// The content of the message is not used here; its arrival alone asks for the next command.
template <class Message> void UIDenglu::link(int command, engine::Format<std::string> logged, int next) {
    reply<Message>(command, logged, [this, next](const Message&) { follow(next); });
}

void UIDenglu::linkReplies() {
    reply<Cmd::Role>(CP_LOAD_ROLE, "heave user = %s", [this](const Cmd::Role&) {
        // A new role goes out without waiting for its reply, and the heroes are asked for right
        // after it. If the server refuses it, refused() ends the chain and opens the form again.
        if (m_newRole.has_name()) ask(CP_UPDATE_ROLE, m_newRole, patience);
        follow(CP_LOAD_HERO);
    });
    // A line names what has arrived and what is asked for next, so a command put in between
    // changes two lines. A link that is left out ends the chain, and the timer then gives up.
    link<Cmd::HeroList>(CP_LOAD_HERO, "heroes: %s", CP_LOAD_ITEM);
    link<Cmd::ItemList>(CP_LOAD_ITEM, "items: %s", CP_LOAD_TEAM);
    link<Cmd::Team>(CP_LOAD_TEAM, "team: %s", CP_LOAD_SIGN);
    link<Cmd::Sign>(CP_LOAD_SIGN, "market debugstr is:%s", CP_LOAD_FRIEND);
    link<Cmd::Simple_RoleList>(CP_LOAD_FRIEND, "friends: %s", CP_LOAD_TOWER);
    link<Cmd::TowerList>(CP_LOAD_TOWER, "stages: %s", CP_LOAD_ARENA);
    link<Cmd::ArenaInfo>(CP_LOAD_ARENA, "arena: %s", CP_LOAD_TASK);
    link<Cmd::TaskList_Response>(CP_LOAD_TASK, "CP_LOAD_TASK bug item:%s", CP_LOAD_ACHIEVEMENT);
    link<Cmd::Achievement_List>(CP_LOAD_ACHIEVEMENT, "client_protocol::CP_LOAD_ACHIEVEMENT:\n %s", CP_LOAD_PATA);
    link<Cmd::PataInfo>(CP_LOAD_PATA, "CP_LOAD_PATA :%s\n", CP_LOAD_DEVIL);
    link<Cmd::DevilInfo>(CP_LOAD_DEVIL, "throne: %s", CP_LOAD_TAVERN);
    reply<Cmd::Tavern_Response>(CP_LOAD_TAVERN, "tavern: %s", [this](const auto&) {
        // Nothing more is due. Left running, the timer could call giveUp() and close the
        // connection while the city opens.
        cancel("answer");
        NewHandManger::sharedNewHandManger()->GotoMainCity();
    });
}
