/*
 * Checks Base64, JSON and worker threads mainly at their edges: damaged input must give an empty
 * result, and an exception in a worker must end as a reported fault. The worker test replaces the
 * shared hooks of outside() and puts them back at its end.
 */
#include "engine/base/due.h"
#include "engine/json.h"
#include "engine/net.h"
#include "engine/outside.h"
#include "engine/threads.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

TEST(Base64, GoesBothWays) {
    // One, two and three bytes need two, one and no padding signs. The last text has its length
    // given, because a zero byte would otherwise end it at once.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\xfb", 3), "AP/7"},
    };
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(base64(bytes), text);
        EXPECT_EQ(bytesOfBase64(text), bytes);
    }
    const std::string large(100000, '\xfe');
    EXPECT_EQ(bytesOfBase64(base64(large)), large);
    // Missing padding, text after the padding, line ends, spaces and the URL alphabet are each
    // refused as a whole; no part is decoded.
    for (const char* wrong : {"Zg", "Zg=", "Z", "Zg==Zg==", "Zm9v\n", "AP_7", "Zm 9"})
        EXPECT_EQ(bytesOfBase64(wrong), std::nullopt) << wrong;
}

TEST(Json, ReadsWhatIsThereAndNothingElse) {
    const Json all(R"({"t":"x","n":2.5,"l":["a",1,"b",{"t":"c"}]})");
    EXPECT_EQ(all.text("t"), "x");
    EXPECT_EQ(all.number("n"), 2.5);
    EXPECT_EQ(all.texts("l"), (std::vector<std::string>{"a", "b"}));

    // A value of another kind is not converted: it reads like a missing one.
    EXPECT_EQ(all.text("n"), "");
    EXPECT_EQ(all.number("t"), 0);
    EXPECT_EQ(all.number("none"), 0);
    EXPECT_TRUE(all.texts("t").empty());
    // Among these are a byte that is not UTF-8 and a number too large for a double. One bad value
    // makes the whole text unreadable.
    for (const char* wrong : {"", "{", "[1]", "\"t\"", "{\"t\":\"\xff\"}", "{\"t\":1e999}", "nothing"})
        EXPECT_EQ(Json(wrong).text("t"), "");
    // Nesting this deep must be refused without running out of stack.
    EXPECT_EQ(Json(std::string(100000, '[')).text("t"), "");
}

TEST(Worker, WhatItThrowsIsAFaultAndEndsOnlyItself) {
    std::mutex mutex;
    std::vector<std::string> faults;
    outside().onLog = [](const std::string&) {};
    outside().onFault = [&](const std::string& what) {
        const std::lock_guard lock(mutex);
        faults.push_back(what);
    };
    // Holds the worker back until it has been counted; without this it could be over before the
    // check for 1.
    std::atomic<bool> mayEnd = false;
    startWorker("Resource Load", [&] {
        while (!mayEnd) std::this_thread::yield();
        throw std::runtime_error("broken table");
    });
    EXPECT_EQ(inside::Due::count, 1);
    mayEnd = true;
    while (inside::Due::count != 0) std::this_thread::yield();
    // Read without the lock, which relies on the fault being reported before the count falls to 0.
    EXPECT_EQ(faults, std::vector<std::string>{"worker Resource Load: broken table"});
    // The hooks refer to variables of this test, so they must go before those do.
    outside() = {};
}
