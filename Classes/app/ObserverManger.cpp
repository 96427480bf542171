/*
 * Delivers named events to the handlers registered under each name. The map and the copy that a
 * running post goes through share the listeners, so a removal marks them besides taking them off
 * the list.
 */
#include "app/ObserverManger.h"

ObserverManger* ObserverManger::shareObserverManger() {
    static auto& one = *new engine::Hold<ObserverManger>(engine::make<ObserverManger>());
    return one;
}

void ObserverManger::add(const char* name, engine::Object* target, Handler handler) {
    m_listeners[name].push_back(std::make_shared<Listener>(Listener{target, handler}));
}

void ObserverManger::remove(const char* name, engine::Object* target, Handler handler) {
    const auto found = m_listeners.find(name);
    if (found == m_listeners.end()) return;
    std::erase_if(found->second, [&](const std::shared_ptr<Listener>& one) {
        const bool meant = one->target.get() == target && one->handler == handler;
        one->removed |= meant;
        // Listeners whose target is gone are swept out on the way.
        return meant || !one->target;
    });
}

void ObserverManger::unregisterCallBackEvent(const char* name) {
    for (const auto& one : m_listeners[name]) one->removed = true;
    m_listeners.erase(name);
}

void ObserverManger::callBackEvent(const char* name, engine::Object* object) {
    const auto found = m_listeners.find(name);
    if (found == m_listeners.end()) return;
    const engine::Hold<engine::Object> held = object;
    // Goes through a copy, as handlers may register or unregister meanwhile; newcomers are not
    // part of this round.
    for (const auto listeners = found->second; const auto& one : listeners)
        if (engine::Object* target = one->target; target && !one->removed && one->handler) (target->*one->handler)(name, object);
}
