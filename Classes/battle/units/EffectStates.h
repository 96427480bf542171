#pragma once

#include "engine/node.h"

#include <functional>
#include <map>

// What the end of an effect means. Whoever lays the effect on a unit says it there.
struct EffectEnds {
    std::function<void()> undo = {};     // puts back what the effect has changed. Runs once, whatever ends it
    std::function<void()> freed = {};    // follows when the time is up or the unit was purified: it fights on. Not when
                                         // it dies, and not when another effect takes hold of it
    engine::Link<engine::Node> picture = {};  // leaves, too, when something ends the effect before its time
};

// What effects have laid on a unit for a time: one state for each kind of effect. Laid again, it starts afresh.
//
// An effect may work without being in force: its state reads None, nothing but its own clock ends it, and when it is
// laid again, what it had changed stays.
class EffectStates {
public:
    enum Value { None, Benefit, Harm };
    static constexpr float untilLifted = -1;

    explicit EffectStates(engine::Node& unit) : m_unit(unit) {}
    int operator[](int kind) const;  // its Value
    bool hindered() const;           // by any harm

    void lay(int kind, int value, float seconds, EffectEnds ends = {});
    void prolong(int kind, float seconds);  // its time since the beginning

    // A state that works at intervals: now and times - 1 times more, but twice at least. It ends early when the step
    // answers false.
    void repeat(int kind, int value, int times, float interval, std::function<bool()> step, EffectEnds ends = {});

    void lift(int kind);     // ends it, but nobody fights on
    void liftAll();
    void freeFromHarms();    // purification. A knock-back flies on
    void forgetAll();        // of the dead: nothing is put back, nothing works on

private:
    struct State {
        int value;
        EffectEnds ends;
    };
    enum Reason { TimeUp, Purified, Lifted };
    void end(int kind, Reason reason);

    engine::Node& m_unit;  // owns this
    std::map<int, State> m_states;
};
