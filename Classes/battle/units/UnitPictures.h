#pragma once

#include "config/Tables.h"
#include "engine/figure.h"

class BaseSprite;

// The figures on a unit that effects, hits and its rank have put there. They stand still when the unit does.
class UnitPictures {
public:
    explicit UnitPictures(BaseSprite& unit) : m_unit(unit) {}
    void add(engine::Figure& picture);  // one that somebody else has put on the unit
    engine::Figure* hang(const std::string& name, engine::Point place);  // null: no such picture
    void pause(bool pause);

    // The picture of an effect, over the head or on the body: one of each at a time. The same one, asked for again at
    // once, stays; the answer is then null.
    engine::Figure* playBuff(const tab_skill_effectDataStruct& effect, float seconds);
    void removeBuffArmOnHead() { remove(m_onHead); }
    void removeBuffArmOnBody() { remove(m_onBody); }
    void mirrorBuffs(bool mirrored);  // they have a right way round

private:
    struct Buff {
        const char* timer;
        engine::Link<engine::Figure> picture = {};
    };
    void remove(Buff& buff);

    BaseSprite& m_unit;  // owns this
    std::vector<engine::Link<engine::Figure>> m_all;
    Buff m_onHead{"buff on the head"}, m_onBody{"buff on the body"};
    std::string m_lastBuffName;
    int64_t m_lastBuffTime = 0;  // ms
};
