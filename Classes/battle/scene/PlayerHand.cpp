/*
 * Turns touches into orders for one hero and shows where they lead. A touch on an own hero picks
 * it, a drag draws the way while the finger is down, and lifting the finger sends the hero there.
 * A touch elsewhere sends the hero that is still held. After a change showOrder() sets rings and
 * flag anew from the hero's own m_order, so the marks follow the hero and not the finger.
 */
#include "battle/scene/PlayerHand.h"

#include "battle/scene/WarScenceLayer.h"
#include "battle/units/BaseSprite.h"

#include <algorithm>

constexpr float leastSize = 135;

// Where a touch means the unit: on its figure, from the feet to the head.
static Box touchBox(const BaseSprite& unit) {
    // A figure 150 tall gets a box of 135 by 150, one 300 tall a box of 210 by 300; small ones
    // stay large enough for a finger.
    const float tall = float(unit.m_cardData.hero_heigth) * unit.m_scale, wide = std::max(leastSize, tall * 0.7f);
    return {unit.position.x - wide / 2, unit.position.y + unit.m_armature->position.y, wide, std::max(leastSize, tall)};
}

static BaseSprite* unitAt(Point point, const Units& units) {
    BaseSprite* nearest = nullptr;
    for (BaseSprite* unit : units) {
        if (!touchBox(*unit).contains(point)) continue;
        // Boxes of neighbours overlap, so the one whose position is nearest wins, and the first of
        // two equally near.
        if (!nearest || unit->position.distance(point) < nearest->position.distance(point)) nearest = unit;
    }
    return nearest;
}

PlayerHand::PlayerHand(WarScenceLayer& war) : m_war(war) {
    m_pickRing = make<Figure>("tx_xiangzhong");
    m_aimRing = make<Figure>("tx_miaozhunl");
    m_flag = make<Figure>("tx_dianjizhou");
    listen({.began = [this](Node&, const Touch& touch) { return onTouchBegan(toLocal(touch.point)); },
            .moved = [this](Node&, const Touch& touch) {
                // Nearer than 10 points to its start the finger is not drawing, so a tap that
                // trembles gives the picked hero no order.
                if (touch.point.distance(touch.start) >= 10) drag(toLocal(touch.point));
            },
            .ended = [this](Node&, const Touch& touch) { onTouchEnded(toLocal(touch.point)); },
            .cancelled = [this] { lift(); }});
}

// --- Touches

BaseSprite* PlayerHand::enemyAt(Point place) const { return unitAt(place, m_war->getEnemyHeroVectorNoSpace()); }

bool PlayerHand::onTouchBegan(Point point) {
    // A pause keeps the hand out, but not the pause of a cut-in.
    if (m_war->m_isWarLocked || m_war->m_isHandHeld || (m_war->paused && !m_war->isCutIn())) return false;
    BaseSprite* const own = unitAt(point, m_war->getOurHeroVectorNoSpace());
    BaseSprite* const enemy = enemyAt(point);
    // A hero who cannot act swallows the touch, even if an enemy stands nearer.
    if (own && !own->m_isCanAction) return false;
    // Goes to the hero picked earlier; send() does nothing if there is none.
    if (!own || (enemy && enemy->position.distance(point) < own->position.distance(point))) {
        send(point);
        return false;
    }
    if (m_war->m_isAutoFight) {
        m_war->at("Button_18").run(flicker(2, 0.6f));
        return false;
    }
    pick(*own);
    return true;
}

// The distance is measured from 67.5 points above the hero's position: for a hero at y 500, from y
// 567.5. Only a finger that has drawn and ends at least 80 points from there gives an order.
void PlayerHand::onTouchEnded(Point point) {
    log("touch point = (%f,%f)", point.x, point.y);
    // A finger that only rests picks a tall hero by its head, too, and one that runs on meanwhile.
    if (m_hero && m_isDrawing && point.distance(m_hero->position + Point{0, leastSize / 2}) >= 80) send(point);
    lift();
}

void PlayerHand::pick(BaseSprite& hero) {
    m_hero = hero;
    m_isDown = true;
    showOrder();
}
void PlayerHand::drag(Point place) {
    m_finger = place;
    m_isDrawing = true;
    // Each frame, not only when the finger moves, because the hero and the enemies move on under a
    // resting finger.
    every(0, &PlayerHand::showWay);
}
void PlayerHand::lift() {
    m_isDown = m_isDrawing = false;
    cancel(&PlayerHand::showWay);
    showOrder();
}

// Against the enemy who stands there, or to the place.
void PlayerHand::send(Point point) {
    if (!m_hero) return;
    if (BaseSprite* const enemy = enemyAt(point)) m_hero->touchMoveToSprite(enemy);
    else m_hero->touchMoveToPosition(point);
    showOrder();
}

void PlayerHand::hideSelectMoveToFlog(BaseSprite* unit) {
    // A hero under the finger is kept as long as it fights; one that has fallen is let go even
    // then. m_hero is emptied before lift(), so that showOrder() takes the rings away.
    if (unit && (unit != m_hero || (m_isDown && unit->isFighting()))) return;
    m_hero = {};
    lift();
}

// --- What is seen

// A mark stands on whom it means, or nowhere.
static void put(Figure& mark, Node* on) {
    // showWay() comes here in each frame, and a mark that already stands right must not begin its
    // animation again.
    if (mark.parent() == on) return;
    mark.leave();
    if (!on) return;
    on->add(mark, -1);
    mark.play("play");
}

// Where an order would lead now.
void PlayerHand::showWay() {
    if (!m_hero) return;
    BaseSprite* const enemy = enemyAt(m_finger);
    put(*m_aimRing, enemy);
    if (enemy) put(*m_flag, nullptr);
    else setSelectMoveToFlog(m_finger);
    showSelectLine(m_hero->position, m_finger);
}

// The hero, and where its order leads.
void PlayerHand::showOrder() {
    // Without a hero this is a default order. The lines below read m_hero only if an order is
    // under way, so a default one must not be.
    const PlayerOrder order = m_hero ? m_hero->m_order : PlayerOrder();
    put(*m_pickRing, m_hero);
    put(*m_aimRing, order.m_isUnderWay && order.m_isTouchTarget ? m_hero->m_attackTarget.get() : nullptr);
    if (order.m_isUnderWay && !order.m_isTouchTarget) setSelectMoveToFlog(m_hero->m_moveToPoint);
    else put(*m_flag, nullptr);
    // Two equal points make a way of length 0, which removes the dots.
    showSelectLine({}, {});
}

void PlayerHand::setSelectMoveToFlog(Point point) {
    // A child of the battle and not of the hand, so that its z ranks it among what stands on the
    // field.
    put(*m_flag, m_war);
    m_flag->position = point;
    m_flag->z = WarScenceLayer::depthAt(point);
}

// A dot every 30 points.
void PlayerHand::showSelectLine(Point from, Point to) {
    const Point way = to - from;
    // A way of 100 points gets 3 dots, at 0, 30 and 60. Dots are kept from frame to frame, and
    // only the difference is made or removed.
    const size_t count = size_t(way.length() / 30);
    while (m_dots.size() > count) {
        if (m_dots.back()) m_dots.back()->leave();
        m_dots.pop_back();
    }
    while (m_dots.size() < count) {
        QvCommon::AddSpriteResNameToOpenUi("WarScenceLayer", "ui/WarUI/war_roaddian.png");
        auto& dot = make<Image>("ui/WarUI/war_roaddian.png");
        add(dot);
        m_dots.push_back(dot);
    }
    for (size_t i = 0; i < count; ++i) m_dots[i]->position = from + way.unit() * float(30 * i);
}
