#include "battle/scene/WarScenceLayer.h"

#include "battle/scene/UIGamePause.h"
#include "battle/scene/WarScript.h"
#include "battle/units/BaseSprite.h"
#include "config/rules/Stages.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "ui/UIShowMsg.h"

#include <algorithm>

// --- Whom the finger means

constexpr float touchSize = 135;  // of a unit, from its feet upward

static BaseSprite* unitAt(Point point, const Units& units) {
    BaseSprite* nearest = nullptr;
    for (BaseSprite* unit : units) {
        if (!unit || !Box{unit->position.x - touchSize / 2, unit->position.y, touchSize, touchSize}.contains(point))
            continue;
        if (!nearest || unit->position.distance(point) < nearest->position.distance(point)) nearest = unit;
    }
    return nearest;
}
static bool lives(const BaseSprite* unit) { return unit && unit->isFighting(); }

// --- Orders: a touch picks an own unit; then a drag from it, or a tap elsewhere, says where to go or whom to attack

bool WarScenceLayer::onTouchBegan(Point point) {
    if (m_isWarLocked || m_isHandHeld) return false;
    m_touchPos = point;
    BaseSprite* const own = unitAt(point, getOurHeroVectorNoSpace());
    if (own && !own->m_isCanAction) return false;
    BaseSprite* const enemy = unitAt(point, getEnemyHeroVectorNoSpace());
    if (own && !(enemy && enemy->position.distance(point) < own->position.distance(point))) return selectHero(*own);
    if (enemy) {
        if (lives(m_selectedHero)) sendAgainst(*enemy);
    } else if (lives(m_selectedHero)) sendTo(point);
    else aimAt(nullptr);
    return false;
}

bool WarScenceLayer::selectHero(BaseSprite& unit) {
    if (m_isAutoFight) {
        at("Button_18").run(flicker(2, 0.6f));
        return false;
    }
    if (lives(m_selectedHero) && m_selectedHero != &unit) {
        m_selectedHero->setShowSelectMove(false);
        hideMoveFlag();
    }
    m_selectedHero = unit;
    unit.setShowSelectMove(true);
    return true;
}

// The ring round the enemy whom the selected unit shall attack.
void WarScenceLayer::aimAt(BaseSprite* enemy) {
    if (m_selectedTarget) m_selectedTarget->setShowAttackSelect(false);
    m_selectedTarget = enemy;
    if (enemy) enemy->setShowAttackSelect(true);
}
void WarScenceLayer::sendAgainst(BaseSprite& enemy) {
    aimAt(&enemy);
    m_selectedHero->touchMoveToSprite(&enemy);
}
void WarScenceLayer::sendTo(Point point) {
    setSelectMoveToFlog(point);
    m_selectedHero->touchMoveToPosition(point);
}

void WarScenceLayer::onTouchMoved(Point point) {
    if (point.distance(m_touchPos) < 10) return;
    m_touchPos = point;
    if (!lives(m_selectedHero)) return;
    BaseSprite* const enemy = unitAt(point, getEnemyHeroVectorNoSpace());
    if (m_selectedTarget != enemy) aimAt(enemy);
    if (enemy) hideMoveFlag();
    else setSelectMoveToFlog(point);
    showSelectLine(m_selectedHero->position, point);
}

void WarScenceLayer::onTouchEnded(Point point) {
    showSelectLine(point, point);
    log("touch point = (%f,%f)", point.x, point.y);
    aimAt(nullptr);
    if (!lives(m_selectedHero)) return;
    const Point middle = m_selectedHero->position + Point{0, touchSize / 2};
    if (middle.distance(point) < 80) return;  // it was only picked
    if (BaseSprite* const enemy = unitAt(point, getEnemyHeroVectorNoSpace())) sendAgainst(*enemy);
    else sendTo(point);
}

// A dot every 30 points.
void WarScenceLayer::showSelectLine(Point from, Point to) {
    const Point way = to - from;
    const size_t count = size_t(way.length() / 30);
    while (m_selectLineDots.size() > count) {
        if (m_selectLineDots.back()) m_selectLineDots.back()->leave();
        m_selectLineDots.pop_back();
    }
    while (m_selectLineDots.size() < count) {
        QvCommon::AddSpriteResNameToOpenUi("WarScenceLayer", "ui/WarUI/war_roaddian.png");
        auto& dot = make<Image>("ui/WarUI/war_roaddian.png");
        add(dot);
        m_selectLineDots.push_back(dot);
    }
    for (size_t i = 0; i < count; ++i) m_selectLineDots[i]->position = from + way.unit() * float(30 * i);
}

void WarScenceLayer::setSelectMoveToFlog(Point point) {
    if (!m_moveFlag->visible) {
        m_moveFlag->visible = true;
        m_moveFlag->play("play");
    }
    m_moveFlag->position = point;
    m_moveFlag->z = depthAt(point);
}
void WarScenceLayer::hideMoveFlag() {
    m_moveFlag->stopPlaying();
    m_moveFlag->visible = false;
}
void WarScenceLayer::hideSelectMoveToFlog(BaseSprite* unit) {
    hideMoveFlag();
    m_script->onArrival(unit);
    if (!unit || m_selectedHero != unit) return;
    m_selectedHero = {};
    aimAt(nullptr);
}
void WarScenceLayer::whenRunSkillStopMoveAction() {
    hideMoveFlag();
    m_selectedHero = {};
    aimAt(nullptr);
}
void WarScenceLayer::hideSkillBtnAnimation() {
    for (BaseSprite* unit : getOurHeroVector())
        if (unit) unit->unShowSkillBtnUsed();
}

// --- Buttons

void WarScenceLayer::buttonHeroEvent(Widget& button, TouchPhase phase) {
    if (phase == TouchPhase::Began) Sound::play(std::string(clickSound));
    if (button.name == "Button_2" && phase == TouchPhase::Began) openPausePopup();
    if (phase != TouchPhase::Ended) return;
    if (button.name == "Button_18") switchAutoFight();
    if (button.name == "Button_37") switchSpeed();
}

void WarScenceLayer::toast(int text) { add(UIShowMsg::showMsg(words(text), 1.5f), 2000); }
void WarScenceLayer::toastAboutAuto(int text) {  // above the middle of the fight
    UIShowMsg* const shown = UIShowMsg::showMsg(words(text), 2);
    if (shown) shown->position = {360, 832};
    add(shown, 2000);
}

void WarScenceLayer::openPausePopup() {
    if (m_isPauseForbidden) return toast(10386);
    pause(0);
    add(UIGamePause::create(this), 2011);
}

void WarScenceLayer::switchAutoFight() {
    const bool earnsStars = m_checkpointType == NormalStage || rules::isSpecialCopy(m_checkpointType);
    if (m_isAutoLocked) return toastAboutAuto(earnsStars ? 10388 : 10387);
    m_isAutoFight = !m_isAutoFight;
    if (m_isAutoFight) at<Button>("Button_18").setPictures("button_7.png", "button_6.png");
    else at<Button>("Button_18").setPictures("button_6.png", "button_7.png");
}

constexpr int speedLevel = 7;  // from this level on, battles can be fast

void WarScenceLayer::switchSpeed() {
    if (account().getUserLeve() < speedLevel) return toast(10389);
    QvCommon::Instance()->setWarSpeed(QvCommon::Instance()->getWarSpeed() > 1 ? 1 : 2);
    updateBtnSpeedTexture();
}
void WarScenceLayer::updateBtnSpeedTexture() {
    Widget& button = at("Button_37");
    if (!button.visible) return Stage::setSpeed(1.2f);
    button.colour = account().getUserLeve() < speedLevel ? Colour{64, 64, 64} : white;
    const int speed = QvCommon::Instance()->getWarSpeed();
    button.at("Image_39").setPicture(speed > 1 ? "image_2.png" : "image_1.png");
    Stage::setSpeed(float(speed - 1) * 0.3f + 1.2f);
}
