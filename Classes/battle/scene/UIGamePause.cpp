/*
 * Lets a paused battle go on, be given up, or switch its sound. Going on closes the popup; giving
 * up leaves it to the battle to return to the city.
 */
#include "battle/scene/UIGamePause.h"

#include "app/LocalUserDataManger.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

BaseUILayer* UIGamePause::createFromManger(Object*) {
    return create(as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer));
}

bool UIGamePause::init() {
    if (!openLayout("GamePause", {.comesBack = false})) return false;
    press("Button_jx", [this] {
        if (m_warLayer) m_warLayer->hideMaskLayer(true);
        close();
    });
    press("Button_yx", [this] { switchSound(); });
    press("Button_tc", [this] { quit(); });
    showSound();
    return true;
}

static LocalUserDataManger& user() { return *LocalUserDataManger::shareLocalUserDataManger(); }

void UIGamePause::showSound() { at("Button_yx").setPicture(user().isSoundOn() ? "button_16.png" : "button_17.png"); }

void UIGamePause::switchSound() {
    user().switchSound();
    showSound();
}

void UIGamePause::quit() {
    // Without a battle there is nothing to leave, and the flag lets a second press do nothing
    // while the city is loading.
    if (m_isQuitting || !m_warLayer) return;
    m_isQuitting = true;
    UIOpenManager::shareUIOpenManager()->m_isOpenWorldMap = false;
    m_warLayer->scenceBackToMainCity();
}
