/*
 * Teaches the first battle as a chain of callbacks in step with the guide's number m_tid. The
 * constructor picks the heroes and holds back their anger; after onStart() come the talk, the drag
 * onto an enemy and the two skills, where a finished part starts the next. Time passes between the
 * parts, so they test again whether the heroes still exist or the war is locked. onWaveEnd() moves
 * the guide on or back if the battle ends first.
 */
#include "battle/scene/WarLesson.h"

#include "battle/scene/PlayerHand.h"
#include "battle/units/BaseSprite.h"
#include "ui/NewHandManger.h"
#include "ui/UITouchMoveLayer.h"

#include <algorithm>

static NewHandManger& guide() { return *NewHandManger::sharedNewHandManger(); }

// The steps of the first battle: from the press that enters it to the last skill.
constexpr int entered = 8706, dragged = 8715, over = 8720;

// Two heroes are taught. Their anger waits for the guide.
WarLesson::WarLesson(WarScenceLayer& war) : WarScript(war) {
    // Outside the entering step, or with no hero or more than two, both links stay empty and
    // showNewHand() skips the lesson.
    if (!guide().m_isNewHand || guide().m_tid != entered || war.m_warType != StageWar) return;
    const Units heroes = war.getOurHeroVectorNoSpace();
    if (heroes.empty() || heroes.size() > 2) return;
    m_newHandSprite = heroes.front();
    if (heroes.size() == 2) m_newHandSprite2 = heroes.back();
    for (BaseSprite* hero : heroes) hero->m_angerBar->m_isHeldBack = true;
}

void WarLesson::onStart() {
    m_war->after(0, [this] { showNewHand(); });
}

void WarLesson::showNewHand() {
    // At these steps the guide moves on by one without talk, 8743 to 8744 for example, and pausing
    // is forbidden.
    static constexpr int silent[] = {8743, 8757, 8791, 8795, 8816, 8820, 8833, 8837};
    const int step = guide().m_tid;
    if (!guide().m_isNewHand) return;
    if (step == entered && m_newHandSprite) {
        // The hand is freed again in onAngerChange2(), once the hero has arrived.
        m_war->m_isPauseForbidden = m_war->m_isHandHeld = true;
        m_war->at("Button_18").enabled = false;
        say(8707, 8711, {this, [this] {
            record(8712);
            m_war->after(3.8f, [this] {
                if (!m_war->m_isWarLocked) say(8713, 8714, {this, &WarLesson::showDrag});
            });
        }});
    } else if (step == 8761) {
        m_war->m_isPauseForbidden = true;
        m_war->after(3.2f, [this] {
            if (!m_war->m_isWarLocked) say(8762, 8763, {this, [this] { record(8764); }});
        });
    } else if (std::ranges::find(silent, step) != std::end(silent)) {
        m_war->m_isPauseForbidden = true;
        guide().gotoNewHandStepWithNull(step + 1);
    }
}

void WarLesson::showDrag() {
    const Units enemies = m_war->getEnemyHeroVectorNoSpace();
    if (!m_newHandSprite || enemies.empty()) return;
    m_war->m_hand->pick(*m_newHandSprite);
    onEnageMoreHalf(m_newHandSprite->position, enemies.back()->position - Point{0, 80});
}

// The player drags the hero to the point, as often as it takes.
void WarLesson::onEnageMoreHalf(Point from, Point to) {
    m_newHandGuideNode = UITouchMoveLayer::create(from, to, {this, [this, to](Point place, TouchPhase phase) {
        place = m_war->toLocal(place);
        if (phase == TouchPhase::Moved) m_war->m_hand->drag(place);
        if (phase != TouchPhase::Ended) return;
        const Units enemies = m_war->getEnemyHeroVectorNoSpace();
        const bool isOnEnemy = !enemies.empty() && m_war->m_hand->enemyAt(place) == enemies.back();  // means the same
        // A release elsewhere leaves the layer open, so the player can try again. The enemies are
        // looked up at the release because they may have changed since the drag began.
        if (isOnEnemy || place.distance(to) <= 150) {
            m_newHandGuideNode->close();
            record(dragged);
            if (m_newHandSprite) m_newHandSprite->touchMoveToPosition(to);
            // Polls until the walk is over or the hero is gone; onAngerChange2() has to cancel it
            // first, or the skill lesson would start again at every call.
            m_war->every(0, {"walk", [this] {
                if (!m_newHandSprite || !m_newHandSprite->m_order.m_isUnderWay) onAngerChange2();
            }});
        }
        m_war->m_hand->lift();
    }});
    m_war->add(m_newHandGuideNode, 3000);
}

// Both cast their skills: first the other one, whose anger is full in a moment.
void WarLesson::onAngerChange2() {
    m_war->cancel("walk");
    m_war->m_isHandHeld = false;
    m_war->after(1, [this] {
        teachSkill(8716, m_newHandSprite2, {this, [this] {
            m_war->after(3, [this] { teachSkill(8718, m_newHandSprite, {}); });
        }});
    });
}

void WarLesson::teachSkill(int step, BaseSprite* hero, Call<void()> then) {
    if (!hero || m_war->m_isWarLocked) return;
    hero->m_angerBar->addAngerWithNewHandFull();
    // Step 8716 is a single line and leads to the pointer at 8717; 8718 runs through 8719 and
    // leads to 8720.
    const int last = step == 8716 ? 8716 : 8719;
    // The hero is held as a Link, for it may be gone when the delay is over.
    m_war->after(0.2f, [this, hero = Link(hero), step, last, then] {
        if (hero && !m_war->m_isWarLocked)
            say(step, last, {this, [this, hero, last, then] { pointAtSkill(last + 1, hero, then); }});
    });
}
void WarLesson::pointAtSkill(int step, BaseSprite* hero, Call<void()> then) {
    if (!hero) return m_war->storyPlayGame();
    const auto pressed = [this, hero = Link(hero), then](Widget*, TouchPhase phase) {
        if (phase != TouchPhase::Ended) return;
        m_war->storyPlayGame();
        if (hero) hero->playSkill(true);
        then();
    };
    guide().gotoNewHandStepWithBtn(step, hero->m_skillButton, {this, pressed}, true);
}

// The battle may end before the lesson. Who has won goes on after it, who has lost begins again.
void WarLesson::onWaveEnd(bool win) {
    if (guide().m_tid < entered || guide().m_tid >= over || m_war->m_warType != StageWar) return;
    // After a win the guide stands at 8720, after a loss at 8705, one before the entering press.
    guide().gotoNewHandStepWithNull(win ? over : entered - 1);
}

// The first hero searches no target meanwhile, so it has to be told to go on.
void WarLesson::onPause(bool pause) {
    if (!m_newHandSprite) return;
    m_newHandSprite->m_isHold = pause;
    // A hero in the middle of another action is left alone.
    if (!pause && !m_war->m_isWarLocked && m_newHandSprite->m_actionState == BaseSprite::Stand)
        m_newHandSprite->onEnemyDie({}, nullptr);
}

void WarLesson::setNewHandSprite(BaseSprite& unit) {
    m_newHandSprite = unit;
    unit.m_angerBar->m_isHeldBack = true;
}
void WarLesson::showNewHandWithStep(int step) {
    // Both numbers have to match, so a late or repeated call for another step does nothing.
    if (step == 8708 && guide().m_tid == entered) say(8708, 8709, {this, &WarLesson::showDrag});
    if (step == 8711 && guide().m_tid == 8710) say(8711, 8712, {this, [this] { pointAtSkill(8713, m_newHandSprite, {}); }});
}
