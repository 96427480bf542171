/*
 * Keeps one state for each kind of effect on a unit and times it with a timer of that unit, named
 * after the kind. Expiry, lifting and purification all pass through end, which removes the state,
 * cancels its timer and runs its callbacks as the reason demands. forgetAll bypasses end, so no
 * callback runs.
 */
#include "battle/units/EffectStates.h"

#include "config/rules/EffectKind.h"

#include <algorithm>

using engine::formatted;

static std::string timer(int kind) { return formatted("effect %d", kind); }

int EffectStates::operator[](int kind) const {
    const auto state = m_states.find(kind);
    return state == m_states.end() ? int(None) : state->second.value;
}

bool EffectStates::hindered() const {
    return std::ranges::any_of(m_states, [](const auto& state) { return state.second.value == Harm; });
}

void EffectStates::lay(int kind, int value, float seconds, EffectEnds ends) {
    // lift passes over a state that reads None, so such a state is overwritten below without its
    // undo.
    lift(kind);
    m_states[kind] = {value, std::move(ends)};
    if (seconds != untilLifted) m_unit.after(seconds, {timer(kind), [this, kind] { end(kind, TimeUp); }});
}

void EffectStates::prolong(int kind, float seconds) {
    m_unit.every(seconds, {timer(kind), [this, kind] { end(kind, TimeUp); }});
}

void EffectStates::repeat(int kind, int value, int times, float interval, std::function<bool()> step, EffectEnds ends) {
    lay(kind, value, untilLifted, std::move(ends));
    const bool goesOn = step();
    // Looked up only after the step, which may have erased the entry.
    const auto state = m_states.find(kind);
    if (state == m_states.end()) return;  // the step has ended it, or the unit
    if (interval <= 0) return end(kind, TimeUp);
    if (!goesOn || times < 2) state->second.value = None;
    // With times = 3, left starts at 2 and two ticks follow the first step. With times = 1 one
    // tick still follows.
    m_unit.every(interval, {timer(kind), [this, kind, step, left = times - 1]() mutable {
                                if (!step() || --left < 1) end(kind, TimeUp);
                            }});
}

void EffectStates::end(int kind, Reason reason) {
    const auto state = m_states.extract(kind);  // first: what follows may lay it again
    if (!state) return;
    m_unit.cancel(std::string_view(timer(kind)));
    const EffectEnds& ends = state.mapped().ends;
    if (reason != TimeUp && ends.picture) ends.picture->leave();
    if (ends.undo) ends.undo();
    if (reason != Lifted && ends.freed) ends.freed();
}

void EffectStates::lift(int kind) {
    if ((*this)[kind] != None) end(kind, Lifted);
}

void EffectStates::liftAll() {
    // Runs over a copy, because lift erases entries and the callbacks may lay new ones.
    for (const auto before = m_states; const auto& [kind, state] : before) lift(kind);
}

void EffectStates::freeFromHarms() {
    for (const auto before = m_states; const auto& [kind, state] : before)
        if (state.value == Harm && kind != KnockBack) end(kind, Purified);
}

void EffectStates::forgetAll() {
    for (const auto& [kind, state] : std::exchange(m_states, {})) m_unit.cancel(std::string_view(timer(kind)));
}
