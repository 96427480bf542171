/*
 * Answers the buttons of the battle screen, told apart by name in buttonHeroEvent(). Pausing acts
 * as soon as the finger goes down, automatic fighting and speed when it is lifted. The switches
 * flip a state first and then redraw the button from it; the speed is kept in QvCommon, not in the
 * battle.
 */
#include "battle/scene/WarScenceLayer.h"

#include "battle/scene/PlayerHand.h"
#include "battle/scene/UIGamePause.h"
#include "battle/units/BaseSprite.h"
#include "config/rules/Stages.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "ui/UIShowMsg.h"

// The buttons of the battle screen.
void WarScenceLayer::hideSkillBtnAnimation() {
    for (BaseSprite* unit : getOurHeroVector())
        if (unit) unit->unShowSkillBtnUsed();
}

void WarScenceLayer::buttonHeroEvent(Widget& button, TouchPhase phase) {
    if (phase == TouchPhase::Began) Sound::play(std::string(clickSound));
    if (button.name == "Button_2" && phase == TouchPhase::Began) openPausePopup();
    if (phase != TouchPhase::Ended) return;
    if (button.name == "Button_18") switchAutoFight();
    if (button.name == "Button_37") switchSpeed();
}

void WarScenceLayer::toast(int text) { Stage::add(UIShowMsg::showMsg(words(text), 1.5f), 2000); }
void WarScenceLayer::toastAboutAuto(int text) {  // above the middle of the fight
    UIShowMsg* const shown = UIShowMsg::showMsg(words(text), 2);
    if (shown) shown->position.y = 832;
    Stage::add(shown, 2000);
}

void WarScenceLayer::openPausePopup() {
    if (m_isPauseForbidden) return toast(10386);
    pause(0);
    Stage::add(UIGamePause::create(this), 2011);
}

void WarScenceLayer::switchAutoFight() {
    const bool earnsStars = m_checkpointType == NormalStage || rules::isSpecialCopy(m_checkpointType);
    // A locked switch keeps its state and explains itself instead; the text depends on whether the
    // stage earns stars.
    if (m_isAutoLocked) return toastAboutAuto(earnsStars ? 10388 : 10387);
    m_isAutoFight = !m_isAutoFight;
    m_hand->hideSelectMoveToFlog(nullptr);
    showAutoFight();
}
void WarScenceLayer::showAutoFight() {
    Button& button = at<Button>("Button_18");
    if (m_isAutoFight) button.setPictures("button_7.png", "button_6.png");
    else button.setPictures("button_6.png", "button_7.png");
    // The extra picture appears only while the switch is locked in the off state.
    button.at("Image_43").visible = m_isAutoLocked && !m_isAutoFight;
}

constexpr int speedLevel = 7;  // from this level on, battles can be fast

void WarScenceLayer::switchSpeed() {
    if (account().getUserLeve() < speedLevel) return toast(10389);
    QvCommon::Instance()->setWarSpeed(QvCommon::Instance()->getWarSpeed() > 1 ? 1 : 2);
    updateBtnSpeedTexture();
}
void WarScenceLayer::updateBtnSpeedTexture() {
    Widget& button = at("Button_37");
    // Without the button the battle runs at a fixed 1.2, whatever speed is stored.
    if (!button.visible) return Stage::setSpeed(1.2f);
    // Dimmed here but not disabled, so a press still reaches switchSpeed(), which answers with a
    // message.
    button.colour = account().getUserLeve() < speedLevel ? Colour{64, 64, 64} : white;
    const int speed = QvCommon::Instance()->getWarSpeed();
    button.at("Image_39").setPicture(speed > 1 ? "image_2.png" : "image_1.png");
    // Speed 1 gives 1.2 and speed 2 gives 1.5.
    Stage::setSpeed(float(speed - 1) * 0.3f + 1.2f);
}
