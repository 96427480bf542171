// The session with the game server: what is asked for again when it goes on.
#include "engine/stage.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"
#include "ui/UIUpdateDataWhenTimeout.h"

void QvCommon::SendMsgWhenConnectSuccess() {
    SendMsgPullChatList();
    // A battle tells its result again, and hears then what it has brought.
    if (!UIObjectManger::sharedUIObjectManger()->m_curMainCity) return;
    account().reloadData();
    UIOpenManager::shareUIOpenManager()->loadOpenScreens();
}

void QvCommon::UpdateDataWhenTimeout() {
    Scene* const scene = Stage::scene();
    if (!scene || scene->tag == SceneLogin) return;  // there is no session to ask
    if (!getUiPtrByName("UIUpdateDataWhenTimeout")) scene->add(UIUpdateDataWhenTimeout::create(), 2000);
}
