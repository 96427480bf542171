#include "ui/UIUpdateDataWhenTimeout.h"

#include "app/ObserverManger.h"
#include "engine/files.h"
#include "state/ActiveManage.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"

using namespace client_protocol;

bool UIUpdateDataWhenTimeout::init() {
    reply<Cmd::Role>(CP_LOAD_ROLE, "heave user = %s", [this](const Cmd::Role& role) {
        m_isRoleLoaded = true;
        account().initUserBaseData(role);
        if (role.newbies() >= 1) Settings::setNumber(account().m_uid + "_loginCount", 2);
        ask(CP_LOAD_SIGN);
    });
    reply<Cmd::Sign>(CP_LOAD_SIGN, "market debugstr is:%s", [this](const Cmd::Sign& sign) {
        account().initSignRecord(sign);
        ask(CP_LOAD_TOWER);
    });
    reply<Cmd::TowerList>(CP_LOAD_TOWER, "client_protocol::CP_LOAD_TOWER:\n%s", [this](const Cmd::TowerList& stages) {
        account().initCopyDataFromNet(stages);
        ask(CP_LOAD_TASK);
    });
    reply(CP_LOAD_TASK, [this](std::string& body) {
        TaskManage::shareTaskManage()->reciveDataHandler(body, CP_LOAD_TASK, false);
        ask(CP_LOAD_ACHIEVEMENT);
    });
    reply<Cmd::Achievement_List>(CP_LOAD_ACHIEVEMENT, "client_protocol::CP_LOAD_ACHIEVEMENT:\n%s", [this](const auto& goals) {
        ActiveManage::shareActiveManage()->initActive();
        account().initAchievementList(goals);
        ask(CP_LOAD_PATA);
    });
    reply<Cmd::PataInfo>(CP_LOAD_PATA, "CP_LOAD_PATA :%s", [this](const Cmd::PataInfo& tower) {
        account().initTowerDataFromNet(tower);
        close();
    });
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
    if (EventType(numberOf(state)) == EventType::Connected) ask(CP_LOAD_ROLE);
}

void UIUpdateDataWhenTimeout::loseHope() {
    if (m_isRoleLoaded || std::exchange(m_askedTwice, true)) return close();
    ask(CP_LOAD_ROLE);
    after(22, &UIUpdateDataWhenTimeout::loseHope);
}
