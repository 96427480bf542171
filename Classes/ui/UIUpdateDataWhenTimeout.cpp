/*
 * Loads the player's data as a chain: init() sets a handler for each reply, and each handler asks
 * for the next kind until the last one finishes. onEnter() starts the chain with the role, and a
 * timer beside it ends the waiting should a reply stay away. Finishing closes this screen and lets
 * UIOpenManager load the screens to open.
 */
#include "ui/UIUpdateDataWhenTimeout.h"

#include "app/ObserverManger.h"
#include "ui/UIOpenManager.h"

using namespace client_protocol;

bool UIUpdateDataWhenTimeout::init() {
    reply<Cmd::Role>(CP_LOAD_ROLE, "heave user = %s", [this](const auto&) {
        m_isRoleLoaded = true;
        ask(CP_LOAD_SIGN);
    });
    reply<Cmd::Sign>(CP_LOAD_SIGN, "market debugstr is:%s", [this](const auto&) { ask(CP_LOAD_TOWER); });
    reply<Cmd::TowerList>(CP_LOAD_TOWER, "client_protocol::CP_LOAD_TOWER:\n%s", [this](const auto&) { ask(CP_LOAD_TASK); });
    reply<Cmd::TaskList_Response>(CP_LOAD_TASK, "CP_LOAD_TASK bug item:%s", [this](const auto&) { ask(CP_LOAD_ACHIEVEMENT); });
    reply<Cmd::Achievement_List>(CP_LOAD_ACHIEVEMENT, "client_protocol::CP_LOAD_ACHIEVEMENT:\n%s", [this](const auto&) { ask(CP_LOAD_PATA); });
    reply<Cmd::PataInfo>(CP_LOAD_PATA, "CP_LOAD_PATA :%s", [this](const auto&) { finish(); });
    return openWaiting(0);
}

void UIUpdateDataWhenTimeout::onEnter() {
    WaitingScreen::onEnter();
    ObserverManger::shareObserverManger()->registerCallBackEvent("netstate", this, &UIUpdateDataWhenTimeout::onNetState);
    m_isRoleLoaded = false;
    ask(CP_LOAD_ROLE);
    after(22, &UIUpdateDataWhenTimeout::loseHope);
}

void UIUpdateDataWhenTimeout::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("netstate", this, &UIUpdateDataWhenTimeout::onNetState);
    Screen::onExit();
}

// Whoever comes back after hours has often lost the connection, and what was asked with it.
void UIUpdateDataWhenTimeout::onNetState(std::string, Object* state) {
    // Starts again from the head of the chain, whichever kind it had reached.
    if (EventType(numberOf(state)) == EventType::Connected) ask(CP_LOAD_ROLE);
}

void UIUpdateDataWhenTimeout::finish() {
    close();
    UIOpenManager::shareUIOpenManager()->loadOpenScreens();
}

void UIUpdateDataWhenTimeout::loseHope() {
    // Once the role is there, the screen closes even if later kinds are missing. Without it the
    // first timeout asks again and the second gives up, 44 seconds after entering.
    if (m_isRoleLoaded || std::exchange(m_askedTwice, true)) return finish();
    ask(CP_LOAD_ROLE);
    after(22, &UIUpdateDataWhenTimeout::loseHope);
}
