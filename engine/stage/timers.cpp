/*
 * Calls functions of an object after a time, at intervals or in each frame. start() puts a timer
 * into m_fresh, admit() moves it to m_running at the start of a frame, step() counts and calls,
 * and sweep() destroys what has ended. Ending only clears the target, so m_running neither grows
 * nor shrinks during a step, and a called function may start or cancel timers freely. Positive
 * intervals live in `timers`, the others in `updates`.
 */
#include "engine/stage/timers.h"

#include "engine/stage/loop.h"

namespace engine {

// Sixty steps of 1/60 s make one second, whatever the rounding.
constexpr double tolerance = 1e-6;

void Object::every(float seconds, TimerStep step) { Timers::start(*this, step, seconds, {}, false); }
void Object::every(float seconds, TimerStep step, TimerPlan plan) { Timers::start(*this, step, seconds, plan, true); }
void Object::after(float seconds, TimerStep step) { Timers::start(*this, step, seconds, {.calls = 1}, true); }
void Object::cancel(TimerName timer) { Timers::cancel(*this, timer); }
void Object::cancelTimers() { Timers::cancelAll(*this); }

void Timers::start(Object& target, const TimerStep& step, float interval, TimerPlan plan, bool afresh) {
    if (step.m_fits && !step.m_fits(target)) return fault("a timer calls a member function of another class");
    Timers& list = interval > 0 ? loop().timers : loop().updates;
    // A plain every() on a named timer that is still pending changes it in place and keeps the
    // time it has counted. Only the list for the new interval is searched; when the timer is in
    // the other one, because the interval went to or from zero, the cancel below removes it and a
    // new one starts.
    if (Timer* pending = step.m_named && !afresh ? list.find(target, step.m_name) : nullptr) {
        pending->interval = interval;
        pending->callsLeft = -1;  // whatever it was before
        pending->offStage = plan.offStage;
        pending->function = step.m_function;
        return;
    }
    if (step.m_named) cancel(target, step.m_name);
    // `counted` is set ahead so that the first call comes after `first` seconds: with interval 2
    // and first 0.5 it begins at 1.5. A negative `first` waits out a whole interval.
    list.m_fresh.push_back({.target = &target,
                            .node = as<Node>(&target),
                            .counted = plan.first < 0 ? 0 : double(interval) - plan.first,
                            .interval = interval,
                            .callsLeft = plan.calls > 0 ? plan.calls : -1,
                            .offStage = plan.offStage,
                            .named = step.m_named,
                            .name = step.m_name,
                            .function = step.m_function});
    // Goes down again in end(). At zero, find() and cancelAll() need not search.
    ++inside::Keeper::life(target).errands;
}

Timers::Timer* Timers::find(const Object& target, const TimerName& name) {
    if (inside::Keeper::life(target).errands)
        for (auto* list : {&m_running, &m_fresh})
            for (Timer& timer : *list)
                if (timer.target == &target && timer.named && timer.name == name) return &timer;
    return nullptr;
}

// Takes a timer with a target only, and leaves it in its list. Taking it out here would break the
// loops that may be walking the list.
void Timers::end(Timer& timer) {
    --inside::Keeper::life(*timer.target).errands;
    timer.target = nullptr;
    m_ended = true;
}

void Timers::cancel(const Object& target, const TimerName& name) {
    for (Timers* list : {&loop().updates, &loop().timers})
        if (Timer* timer = list->find(target, name)) list->end(*timer);
}

void Timers::cancelAll(const Object& target) {
    if (!inside::Keeper::life(target).errands) return;
    for (Timers* one : {&loop().updates, &loop().timers})
        for (auto* list : {&one->m_running, &one->m_fresh})
            for (Timer& timer : *list)
                if (timer.target == &target) one->end(timer);
}

void Timers::admit() {
    auto fresh = std::exchange(m_fresh, {});  // destroying the ended ones may start others
    // Timers that were cancelled while they waited have no target and are dropped here.
    for (Timer& timer : fresh)
        if (timer.target) m_running.push_back(std::move(timer));
}

void Timers::step(double seconds) {
    for (Timer& timer : m_running) {
        if (!timer.target) continue;
        const inside::Life& life = inside::Keeper::life(*timer.target);
        // The timer stands still, without catching up later, while its node is paused or off the
        // stage; `offStage` lifts the second condition. Objects that are no nodes have neither.
        if (life.over() || (timer.node && (timer.node->paused || !(life.onStage || timer.offStage)))) continue;
        timer.counted += seconds;
        if (timer.counted + tolerance < timer.interval) continue;
        timer.counted -= timer.interval;
        // An interval of zero calls in each frame. Otherwise a long frame makes one call, not
        // several, and the rest is kept: with interval 0.5 and a frame of 1.7 seconds, 1.2 is left
        // after the subtraction and 0.2 after fmod.
        if (timer.interval <= 0) timer.counted = 0;
        else if (timer.counted >= timer.interval) timer.counted = std::fmod(timer.counted, timer.interval);

        // Read before end(), which clears the target.
        Object& target = *timer.target;
        const float passed = timer.interval > 0 ? timer.interval : float(seconds);
        if (timer.callsLeft > 0 && --timer.callsLeft == 0) end(timer);  // before its last call, which may start it anew
        const TimerName name = timer.name;
        callGame([&] {
            if (name.m_member) (target.*name.m_member)();
            else if (name.m_timed) (target.*name.m_timed)(passed);
            else timer.function(passed);
        });
    }
}

void Timers::sweep() {
    // The mark is cleared before anything is destroyed, so a timer that ends during the
    // destruction sets it again for the next sweep.
    if (std::exchange(m_ended, false)) dropEnded(m_running, [](const Timer& timer) { return timer.target != nullptr; });
}

}  // namespace engine
