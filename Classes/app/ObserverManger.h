#pragma once

#include "engine/object.h"

#include <map>
#include <string>
#include <vector>

// Named events, by which screens and managers tell each other what happened:
//     ObserverManger::shareObserverManger()->registerCallBackEvent("userDataChange", this, &UiHeroSet::onUserDataChange);
// Listeners are called at once, in the order in which they registered. One that is gone is skipped.
class ObserverManger : public engine::Object {
public:
    using Handler = void (engine::Object::*)(std::string name, engine::Object* object);
    static ObserverManger* shareObserverManger();

    void callBackEvent(const char* name, engine::Object* object);
    template <class T> void registerCallBackEvent(const char* name, T* target, void (T::*handler)(std::string, engine::Object*)) {
        add(name, target, static_cast<Handler>(handler));
    }
    template <class T> void unregisterCallBackEvent(const char* name, T* target, void (T::*handler)(std::string, engine::Object*)) {
        remove(name, target, static_cast<Handler>(handler));
    }
    void unregisterCallBackEvent(const char* name);  // all its listeners

private:
    struct Listener {
        engine::Link<engine::Object> target;
        Handler handler;
        bool removed = false;  // seen by a post that is under way
    };
    void add(const char* name, engine::Object* target, Handler handler);
    void remove(const char* name, engine::Object* target, Handler handler);

    std::map<std::string, std::vector<std::shared_ptr<Listener>>, std::less<>> m_listeners;
};
