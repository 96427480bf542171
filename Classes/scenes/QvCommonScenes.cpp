/*
 * Starts the application, moves it between log-in, main city and battle, and handles its way into
 * the background and back. A move between city and battle first empties the current scene, then
 * unloads the resources of the side it leaves, and then brings up the other. The battle scene is
 * put together here, while the city is left to UIOpenManager. s_hour and s_pausedWar carry what
 * the background handler saw over to the foreground handler.
 */
#include "app/QvCommon.h"

#include "app/LocalUserDataManger.h"
#include "app/Tea.h"
#include "app/U8SDKInterface.h"
#include "battle/scene/WarScenceLayer.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "scenes/login/GameSdkCallback.h"
#include "scenes/login/StorySceneLayer.h"
#include "scenes/login/UIDenglu.h"
#include "scenes/maincity/MainCityScence.h"
#include "ui/Scenes.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"
#include "ui/UIShowMsg.h"

namespace {

int s_hour = 0;             // when the program was last in front
bool s_pausedWar = false;   // by going to the background; a battle that the player had paused stays so

Node* warLayer() { return Stage::scene() ? Stage::scene()->child("WarScenceLayer") : nullptr; }

// The scene is emptied even if no battle is on it, so the callers can rely on a bare scene
// afterwards.
void leaveWar() {
    if (!Stage::scene()) return;
    if (auto* war = as<WarScenceLayer>(warLayer())) war->leave();
    Stage::scene()->removeAll();
}

void show(Scene* next, int tag) {
    if (!next) return;
    // The tag tells later code which scene is up: UpdateDataWhenTimeout() does nothing while it is
    // SceneLogin.
    next->tag = tag;
    Stage::show(*next);
}

}  // namespace

Node* Scenes::story() { return StorySceneLayer::create(); }
BaseUILayer* Scenes::mainCity() { return MainCityScence::create(); }

QvCommon* QvCommon::Instance() {
    // Allocated and never deleted, so it still exists while other statics are destroyed at the end
    // of the program.
    static QvCommon& one = *new QvCommon;
    return &one;
}

void QvCommon::ApplicationInit() {
    if (getCurrentServerIp().empty()) setCurrentServerIp("127.0.0.1:7110");
    U8SDKInterface::getInstance()->initSDK(GameSdkCallback::Instance());
    Tea::m_bOpenEncrpt = false;
    Files::setFilter([](const std::string& name, std::string& bytes) {
        // The bytes are decrypted in their own buffer, and only for files whose name
        // getOpenEncrpt() accepts.
        if (Tea::getOpenEncrpt(name)) Tea().Decrypt(reinterpret_cast<unsigned char*>(bytes.data()), unsigned(bytes.size()));
    });
    ClientSocketManger::sharedClientSocketManger();
    if (!Stage::hasWindow()) Stage::openWindow("game", {720, 1280});
    const Size window = Stage::window();
    // A tall window of 720 by 1280 has a ratio of 1.78 and is fitted by its height. One of 768 by
    // 1024 has 1.33, which is below 1.6, and is fitted whole.
    Stage::setDesign({720, 1280}, window.height / window.width < 1.6f ? Fit::Whole : Fit::Height);
    log("winsize width:%f, height:%f", window.width, window.height);
    for (const char* sound : {"sound/Click_Button.wav", "sound/button_close.wav", "sound/button_back.wav"}) Sound::preload(sound);

    LocalUserDataManger& user = *LocalUserDataManger::shareLocalUserDataManger();
    user.hasVolume() ? user.applyVolume() : user.setEffectVolmue(1);
}

void QvCommon::ShowSceneLogin(const std::string& news) {
    Scene* const login = UIDenglu::createScene();
    if (!news.empty()) login->add(UIShowMsg::showMsg(news, 3), 2000);
    show(login, SceneLogin);
}

void QvCommon::LoadingScene(int tag, const int& mapId, const int& warType, const bool& reopen, LineUpMode team) {
    // int() makes copies. The references may point into a screen that ShowSceneWar() removes
    // before it builds the battle from these numbers.
    if (tag == SceneWar) return ShowSceneWar(int(mapId), int(warType), team);
    if (tag == SceneMainCity) return ShowSceneMaincity(reopen);
    if (tag == SceneLogin) ShowSceneLogin();
}

void QvCommon::ShowSceneMaincity(const bool& reopen) {
    log("[QvCommon::ShowSceneMaincity]");
    // Copied before leaveWar(), since reopen may refer to a member of a node that goes with the
    // scene.
    const bool again = reopen;
    leaveWar();
    UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
    UIOpenManager::shareUIOpenManager()->LoadingSceneMainCity(again);
}

void QvCommon::ShowMainCityAndHeroSet() {
    log("[QvCommon::ShowMainCityAndHeroSet]");
    leaveWar();
    UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
    UIOpenManager::shareUIOpenManager()->LoadingSceneMainCityAndShowHeroSet();
}

void QvCommon::ShowMainCityAndCopyCamp(LineUpMode team) {
    // The city has to be on its way before the camp is asked for, and this call also leaves the
    // battle and unloads its resources.
    ShowSceneMaincity(true);
    UIOpenManager::shareUIOpenManager()->ShowCopyCamp(team);
}

void QvCommon::ShowSceneWar(const int& mapId, const int& warType, LineUpMode team) {
    log("[QvCommon::ShowSceneWar]");
    if (Scene* scene = Stage::scene()) {
        // The nodes go before UnloadSceneRes() below, so that none of them is left with pictures
        // that have been unloaded.
        if (Node* city = UIObjectManger::sharedUIObjectManger()->m_curMainCity) city->removeAll();
        scene->removeAll();
    }
    UIOpenManager& book = *UIOpenManager::shareUIOpenManager();
    book.UnloadSceneRes(SceneMainCity);
    Node* const war = WarScenceLayer::createWarWithMapID(mapId, warType, team);
    log("[QvCommon::BackupOpenedUiData]");
    // The order matters: once the data is cleared there is nothing left to back up.
    book.BackupUiData();
    book.ClearUidata();
    auto& scene = make<Scene>();
    scene.add(war);
    show(&scene, SceneWar);
}

void QvCommon::ApplicationDidEnterBackground() {
    s_hour = Clock::local(Clock::seconds()).hour;
    Stage::freeze();
    Music::pause();
    Node* const war = warLayer();
    // True only if the battle was running. One that the player had paused gives false, and the
    // foreground handler then leaves it paused.
    s_pausedWar = war && !war->paused;
    if (s_pausedWar) war->paused = true;
}

void QvCommon::ApplicationWillEnterForeground() {
    Stage::thaw();
    Music::resume();
    if (!Stage::scene()) return;
    if (Node* war = warLayer(); war && s_pausedWar) war->paused = false;
    s_pausedWar = false;
    const int hour = Clock::local(Clock::seconds()).hour;
    // Only the hour of the clock counts: away from 13:50 to 14:05 asks for an update, away from
    // 13:05 to 13:55 does not.
    if (hour != s_hour) UpdateDataWhenTimeout();
    s_hour = hour;
}
