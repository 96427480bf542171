// Keys, and lines that the keyboard writes into.
#include "engine/player.h"
#include "engine/typing.h"

#include <gtest/gtest.h>

using namespace engine;
using Lines = std::vector<std::string>;

namespace {

// Handlers and the host's callbacks append to seen, so the order of its entries is what the tests
// check.
class Keyboard : public testing::Test {
protected:
    // Each field starts out named "field", the name that player.press() looks for; a test that
    // opens two renames the second at once, or the name would fit both.
    template <class Field> Field& open(Point place) {
        auto& field = make<Field>();
        field.setSize({100, 40});
        field.position = place;
        field.name = "field";
        Stage::add(field);
        return field;
    }
    void key(int code) {
        player.host().key(code, true);
        player.host().key(code, false);
        player.wait();
    }
    Player player;
    Lines seen;
};

TEST_F(Keyboard, AFieldIsTypedIntoDirectly) {
    auto& field = open<TypeField>({100, 100});
    field.onType = [this](TypeField& typed, Typing how) {
        // The number of the event picks its sign: 0 Attached gives '+', 1 '-', 2 'i' for typed
        // text and 3 'd' for deleted. The text as it stands at that moment follows.
        seen.push_back(std::string(1, "+-id"[int(how)]) + typed.text());
        if (how == Typing::Attached) typed.setText("a");  // by code: nobody is told
    };
    player.host().onKeyboard = [this](bool open) { seen.push_back(open ? "keyboard" : "no keyboard"); };
    EXPECT_THROW(player.type("x"), Fault) << "nothing is open";
    player.press("field");
    player.type("金\n");
    player.press("field");  // stays open
    player.host().deleteBackward();
    player.host().deleteBackward();
    player.host().deleteBackward();
    player.wait();
    player.touch({500, 500});
    // The "+" has no text behind it because setText("a") runs after it is noted. The newline, the
    // second press and the third deletion, which finds no text left, add nothing.
    EXPECT_EQ(seen, (Lines{"keyboard", "+", "ia金", "da", "d", "no keyboard", "-"}));
    EXPECT_FALSE(field.isOpen());
}

TEST_F(Keyboard, AnAskedTextComesBackWhole) {
    auto& field = open<AskField>({100, 100});
    const auto hears = [this](const char* what) {
        return [this, what](AskField& asked) { seen.push_back(what + asked.text()); };
    };
    field.onChange = hears("changed ");
    field.onEnd = hears("end ");
    field.onReturn = hears("return ");
    field.limit = 3;
    // The limit counts characters, not bytes: "ab金d" is cut to "ab金", which takes five bytes in
    // UTF-8. "changed" comes only where something was typed, and "old" is never seen because
    // onBegin replaces it. The back key drops what was typed and skips onReturn.
    const struct { const char *first, *typed; bool confirmed; Lines expected; } cases[] = {
        {"", "ab金d", true, {"changed ab金", "end ab金", "return ab金"}},
        {"", "", true, {"end ", "return "}},
        {"x", "", true, {"end x", "return x"}},
        {"x", "y", true, {"changed xy", "end xy", "return xy"}},
        {"x", "y", false, {"end x"}},
    };
    for (const auto& c : cases) {
        field.setText("old");
        field.onBegin = [&](AskField& asked) { asked.setText(c.first); };
        seen.clear();
        player.press("field");
        player.type(c.typed);
        EXPECT_EQ(seen, Lines{});
        if (c.confirmed) player.closeKeyboard();
        else key(KeyListener::back);
        EXPECT_EQ(seen, c.expected);
    }
    // Once onChange has taken the field off the stage, onEnd and onReturn must stay silent, though
    // both are still set.
    field.onChange = [&](AskField& asked) { asked.leave(); };  // its dialog closes
    seen.clear();
    player.press("field");
    player.type("z");
    player.closeKeyboard();
    EXPECT_EQ(seen, Lines{});
}

TEST_F(Keyboard, ATapOnAnotherFieldEndsTheFirst) {
    const Hold<TypeField> first = open<TypeField>({100, 100});
    open<TypeField>({100, 200}).name = "second";
    first->onType = [this](TypeField&, Typing how) { seen.push_back(std::to_string(int(how))); };
    player.press("field");
    player.press("second");
    player.type("x");
    EXPECT_EQ(player.reads("second"), "x");
    EXPECT_EQ(seen, (Lines{"0", "1"}));
    player.press("field");
    first->leave();
    // player.type() throws when no field is open, so the text goes straight to the host.
    player.host().type("x");
    player.wait();
    EXPECT_EQ(seen, (Lines{"0", "1", "0"})) << "what left the stage hears no more";
    EXPECT_EQ(first->text(), "");
}

TEST_F(Keyboard, KeysGoToWhoListensAndIsOnStage) {
    const Hold<Panel> screen = make<Panel>(), above = make<Panel>();
    // The listener that came on stage last is asked first. It removes screen in the middle of the
    // key press, and screen then hears neither that press nor its release.
    above->listenKeys({.pressed = [&](int code) {
        seen.push_back("above " + std::to_string(code));
        screen->leave();
    }});
    screen->listenKeys({.pressed = [this] { seen.push_back("screen"); },
                        .released = [this] { seen.push_back("released"); }});
    key(5);
    EXPECT_EQ(seen, Lines{}) << "off stage";
    Stage::add(screen);
    key(5);
    EXPECT_EQ(seen, (Lines{"screen", "released"}));
    seen.clear();
    Stage::add(above);
    key(5);
    EXPECT_EQ(seen, (Lines{"above 5"})) << "the first closes the second";

    open<TypeField>({100, 100});
    player.press("field");
    seen.clear();
    // An open keyboard takes the back key for itself, so only the second one reaches above, as
    // code 27.
    key(KeyListener::back);
    EXPECT_EQ(seen, Lines{}) << "it closed the keyboard";
    key(KeyListener::back);
    EXPECT_EQ(seen, Lines{"above 27"});
}

TEST_F(Keyboard, WhatIsTypedWaitsWhileTheStageIsFrozen) {
    open<TypeField>({100, 100});
    player.press("field");
    Stage::freeze();
    player.host().type("x");
    player.host().touch(TouchPhase::Began, {500, 500});
    player.wait();
    EXPECT_EQ(player.reads("field"), "");
    Stage::thaw();
    player.wait();
    EXPECT_EQ(player.reads("field"), "x");
    player.type("y");
    EXPECT_EQ(player.reads("field"), "xy") << "the touch was dropped, so the field is open";
}

}  // namespace
