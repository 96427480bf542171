// Named events while their listeners come and go.
#include "app/ObserverManger.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

ObserverManger& events() { return *ObserverManger::shareObserverManger(); }

// Each listener adds its letter to one common string, so a single comparison shows who was called,
// how often and in what order.
class Events : public testing::Test {
protected:
    struct Listener : Object {
        Listener(Events& test, char name) : test(test), name(name) {}
        // The letter is written before act runs, so a listener who removes itself or others has
        // still been recorded.
        void hear(std::string event, Object*) {
            test.heard += name;
            if (act) act();
            EXPECT_EQ(event, "news");
        }
        Events& test;
        char name;
        std::function<void()> act{};
    };
    Hold<Listener> listener(char name) {
        Hold<Listener> one = make<Listener>(*this, name);
        listen(*one);
        return one;
    }
    static void listen(Listener& one) { events().registerCallBackEvent("news", &one, &Listener::hear); }
    static void leave(Listener& one) { events().unregisterCallBackEvent("news", &one, &Listener::hear); }
    // Emptied first, so the result holds only the calls of this one event.
    std::string post() {
        heard.clear();
        events().callBackEvent("news", nullptr);
        return heard;
    }
    // The manager is shared and outlives the test, while the listeners point back into it. All of
    // them are taken off before it goes.
    ~Events() override { events().unregisterCallBackEvent("news"); }

    std::string heard;
};

TEST_F(Events, ReachThoseWhoListenJustThen) {
    Hold<Listener> a = listener('a'), b = listener('b'), c = listener('c'), late = make<Listener>(*this, 'l');
    EXPECT_EQ(post(), "abc");

    a->act = [&] { leave(*b); };
    EXPECT_EQ(post(), "ac") << "b was removed on the way";
    // Listening again puts b at the end, behind c, so the order is now a, c, b.
    listen(*b);
    a->act = [&] { listen(*late); };
    EXPECT_EQ(post(), "acb") << "who comes on the way hears the next one";
    a->act = {};
    // The listener was already added during the last event, so this is its second entry and it is
    // called twice.
    listen(*late);
    EXPECT_EQ(post(), "acbll");
    leave(*late);
    EXPECT_EQ(post(), "acb") << "both times are forgotten";

    // Emptying the list from within a call also stops those who were still to come, here c and b.
    a->act = [&] { events().unregisterCallBackEvent("news"); };
    EXPECT_EQ(post(), "a");
}

}  // namespace
