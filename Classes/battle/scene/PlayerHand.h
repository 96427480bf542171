#pragma once

#include "engine/figure.h"
#include "engine/widget.h"

class BaseSprite;
class WarScenceLayer;

// What the player's hand holds: the hero it has picked, and the finger on its way. A touch picks a hero; then a drag from
// it, or a tap elsewhere, says where to go or whom to attack. The hand lets go when this hero's order is over and when it
// casts, but not while the finger that picked it is down.
//
// It alone shows all that: the rings, the line under the finger, the flag where the hero goes.
class PlayerHand : public engine::Node {
public:
    explicit PlayerHand(WarScenceLayer& war);
    void hideSelectMoveToFlog(BaseSprite* unit);  // its order is over, or it casts; null: lets go of whomever it holds
    BaseSprite* enemyAt(engine::Point place) const;  // whom a touch there means, or null

    // The finger goes down on a hero, moves and is lifted.
    void pick(BaseSprite& hero);
    void drag(engine::Point place);
    void lift();

private:
    bool onTouchBegan(engine::Point point);  // answers whether it picked somebody
    void onTouchEnded(engine::Point point);
    void send(engine::Point point);
    void showWay();
    void showOrder();
    void setSelectMoveToFlog(engine::Point point);
    void showSelectLine(engine::Point from, engine::Point to);

    engine::Link<WarScenceLayer> m_war;
    engine::Link<BaseSprite> m_hero;
    bool m_isDown = false, m_isDrawing = false;  // the finger: on the hero, then on a way of its own
    engine::Point m_finger;
    engine::Hold<engine::Figure> m_pickRing, m_aimRing, m_flag;
    std::vector<engine::Link<engine::Image>> m_dots;
};
