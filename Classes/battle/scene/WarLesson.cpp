// What the new player's guide teaches in the battles of the campaign.
#include "battle/units/BaseSprite.h"
#include "ui/NewHandManger.h"
#include "ui/UITouchMoveLayer.h"

#include <algorithm>

static NewHandManger& guide() { return *NewHandManger::sharedNewHandManger(); }

// The steps of the first battle: from the press that enters it to the last skill.
constexpr int entered = 8706, dragged = 8715, over = 8720;

void WarScenceLayer::say(int first, int last, Call<void()> then) {
    storyStopGame();
    guide().gotoNewHandStep(first, {this, [this, first, last, then](int shown) {
        log("dialogUI show = %d", shown);
        if (first < last) say(first + 1, last, then);
        else then();
    }});
}

void WarScenceLayer::record(int step) {
    guide().gotoNewHandStepWithNull(step);
    storyPlayGame();
}

// Two heroes are taught. Their anger waits for the guide.
void WarScenceLayer::chooseLearners() {
    if (!guide().m_isNewHand || guide().m_tid != entered || m_warType != StageWar) return;
    const Units heroes = getOurHeroVectorNoSpace();
    if (heroes.empty() || heroes.size() > 2) return;
    m_newHandSprite = heroes.front();
    if (heroes.size() == 2) m_newHandSprite2 = heroes.back();
    for (BaseSprite* hero : heroes) hero->m_angerBar->m_isHeldBack = true;
}

void WarScenceLayer::showNewHand() {
    static constexpr int silent[] = {8743, 8757, 8791, 8795, 8816, 8820, 8833, 8837};
    const int step = guide().m_tid;
    if (!guide().m_isNewHand) return;
    if (step == entered && m_newHandSprite) {
        m_isPauseForbidden = m_isGuideTouchBlock = true;
        at("Button_18").enabled = false;
        say(8707, 8711, {this, [this] {
            record(8712);
            after(3.8f, [this] {
                if (!m_isWarLocked) say(8713, 8714, {this, [this] {
                    const Units enemies = getEnemyHeroVectorNoSpace();
                    if (m_newHandSprite && !enemies.empty())
                        onEnageMoreHalf(m_newHandSprite->position, enemies.back()->position - Point{0, 80});
                }});
            });
        }});
    } else if (step == 8761) {
        m_isPauseForbidden = true;
        after(3.2f, [this] {
            if (!m_isWarLocked) say(8762, 8763, {this, [this] { record(8764); }});
        });
    } else if (std::ranges::find(silent, step) != std::end(silent)) {
        m_isPauseForbidden = true;
        guide().gotoNewHandStepWithNull(step + 1);
    }
}

// The player drags the hero to the point, as often as it takes.
void WarScenceLayer::onEnageMoreHalf(Point from, Point to) {
    m_newHandGuideNode = UITouchMoveLayer::create(from, to, {this, [this, from, to](Point place, TouchPhase phase) {
        if (phase == TouchPhase::Moved) {
            setSelectMoveToFlog(place);
            showSelectLine(from, place);
        }
        if (phase != TouchPhase::Ended) return;
        showSelectLine(place, place);
        if (place.distance(to) > 150) return hideMoveFlag();
        m_newHandGuideNode->close();
        record(dragged);
        if (m_newHandSprite) m_newHandSprite->touchMoveToPosition(to);
    }});
    add(m_newHandGuideNode, 3000);
}

// The hero has arrived. Both cast their skills: first the other one, whose anger is full in a moment.
void WarScenceLayer::onAngerChange2() {
    if (guide().m_tid != dragged || !m_isGuideTouchBlock) return;
    m_isGuideTouchBlock = false;
    after(1, [this] {
        teachSkill(8716, m_newHandSprite2, {this, [this] {
            after(3, [this] { teachSkill(8718, m_newHandSprite, {}); });
        }});
    });
}

void WarScenceLayer::teachSkill(int step, BaseSprite* hero, Call<void()> then) {
    if (!hero || m_isWarLocked) return;
    hero->m_angerBar->addAngerWithNewHandFull();
    const int last = step == 8716 ? 8716 : 8719;
    after(0.2f, [this, hero = Link(hero), step, last, then] {
        if (!hero || m_isWarLocked) return;
        say(step, last, {this, [this, hero, last, then] {
            guide().gotoNewHandStepWithBtn(last + 1, hero->m_skillButton, {this, [this, hero, then](Widget*, TouchPhase phase) {
                if (phase != TouchPhase::Ended) return;
                storyPlayGame();
                if (hero) hero->playSkill(true);
                then();
            }}, true);
        }});
    });
}

// The battle may end before the lesson. Who has won goes on after it, who has lost begins again.
void WarScenceLayer::endLesson(bool win) {
    if (guide().m_tid < entered || guide().m_tid >= over || m_warType != StageWar) return;
    guide().gotoNewHandStepWithNull(win ? over : entered - 1);
}
