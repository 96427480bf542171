// The line-up editor and the line-ups that it saves.
#include "screens/lineup/UiCamp.h"
#include "tests/screens/OwnGame.h"
#include "ui/UIlianjieshibai.h"

namespace {

using Texts = std::vector<std::string>;

// Drives the line-up editor with touches and compares two things: the heroes that stand in it and
// the line-ups that are stored. Tests give the account its heroes, open the editor for a mode,
// touch it and leave, then read the result back by id. Slot n is stored under id 100 + n, so
// save(3, ...) is read by saved(103). Heroes are reduced to one character for each position, which
// makes a whole team comparable as a text such as "1-2--".
class LineUps : public OwnGame {
protected:
    // The mode is set before the editor is shown. The link is kept because several tests have to
    // find out whether the editor still exists.
    void open(LineUpMode mode = LineUpMode::Chapters) {
        UiCamp* const made = UiCamp::create();
        made->setCamp(mode);
        editor = made;
        show(made);
    }
    // Fits the modes in which going back closes the editor at once. Where the server has to
    // confirm the team first, the editor outlives the press, so that test presses the button
    // itself.
    void leave() {
        player.press("Button_back");
        EXPECT_FALSE(editor);
    }
    // The last digit of each position's hero.
    static std::string digits(const Texts& cards) {
        std::string all;
        // Emptiness is tested first because back() on an empty string is undefined. "1002", "0",
        // "" becomes "2--".
        for (const std::string& card : cards) all += card.empty() || card == "0" ? '-' : card.back();
        return all;
    }
    std::string standing() { return digits(editor->getCamp()); }
    // Gives name and heroes in one text, such as "D:4-2--", or "none" when the id yields no
    // line-up. Tests join several of these without a separator.
    static std::string saved(int id) {
        std::string name;
        Texts heroes;
        return UiCamp::GetCampInfoByID(id, name, heroes) ? name + ":" + digits(heroes) : "none";
    }
    static void save(int slot, const std::string& name, const Texts& heroes) { LineUpData{name, heroes, slot}.Save(); }
    // Positions count from 1, as the characters of standing() do from the left. The offset moves
    // the point from the picture's origin into the picture. The picture has to be on screen, since
    // sees() gives null otherwise.
    Point position(int number) {
        return player.sees(formatted("imageHero%d", number))->worldPosition() + Point{65, 70};
    }
    // Needs a finger that is down already. The wait turns the touch into a long press, which picks
    // the hero up; lifting the finger drops him at the place.
    void dragTo(Point place) {  // what the finger rests on
        player.wait(0.8f);
        player.drag(place);
        player.lift();
    }

    // Becomes empty when the editor goes, so a test can ask for it after closing without touching
    // a dead object.
    Link<UiCamp> editor;
};

TEST_F(LineUps, AnyUsableNameIsReadBack) {
    // A name is unusable when the separator $&*#|#*&$ would be found too early. The last one does
    // not contain it, but followed by the real separator it reads a$&*#|#*&$&*#|#*&$, where the
    // first match begins right after the "a". Halves of the separator do no harm.
    const std::pair<const char*, bool> names[] = {
        {"", true}, {"主力", true}, {"$&*#|", true}, {"#*&$", true}, {"$&*#|#*&$", false}, {"a$&*#|#*&", false}};
    for (const auto& [name, usable] : names) {
        SCOPED_TRACE(name);
        EXPECT_EQ(LineUpData::canBeCalled(name), usable);
        save(3, name, {"1001", "0", "1002", "0", "0"});
        // Works in both directions: a usable name has to come back unchanged with its heroes, and
        // an unusable one must not, which shows that canBeCalled refuses no name without need.
        EXPECT_EQ(saved(103) == std::string(name) + ":1-2--", usable);
    }
    // A name and four heroes, one fewer than a line-up has. Such a text counts as no line-up at
    // all instead of being filled up.
    Settings::setText("camp00", "four$&*#|#*&$1$&*#|#*&$2$&*#|#*&$3$&*#|#*&$4");
    // 99 and 110 lie just outside the ids, 100 holds the short text and 101 was not saved.
    for (const int id : {99, 100, 101, 110}) EXPECT_EQ(saved(id), "none");
}

TEST_F(LineUps, ATapPutsAHeroOnAndTakesItOff) {
    // The second list names the heroes of the back, who are put on from position 5 towards 4. The
    // others fill the front from position 1.
    own({{1001, 100}, {1002, 90}, {1005, 80}, {1006, 70}}, {1005, 1006});
    open();
    // Taking a hero off leaves his position empty, the others do not move up: without 1001,
    // "12-65" becomes "-2-65". The next taps empty the team down to 1005, whose own tap then
    // changes nothing.
    const std::pair<const char*, const char*> taps[] = {
        {"1001", "1----"}, {"1005", "1---5"}, {"1006", "1--65"}, {"1002", "12-65"}, {"1001", "-2-65"},
        {"1006", "-2--5"}, {"1002", "----5"}, {"1005", "----5" /* the last one stays */}};
    for (const auto& [hero, expected] : taps) {
        player.press(hero);
        EXPECT_EQ(standing(), expected) << hero;
    }
    // The sum counts who stands there, which is 1005 with his 80, and not the three who were taken
    // off.
    EXPECT_EQ(player.reads("label_campFightLevel"), "80");
    leave();
    EXPECT_EQ(saved(100), words(10418) + ":----5");
}

TEST_F(LineUps, ALongPressDrags) {
    own({{1001, 100}, {1002, 90}, {1003, 80}});
    open();
    // From the list 1002 goes to the position under the finger, here the third, while the tap on
    // 1001 picks the first free one. That gives the "1-2--" from which the drags start.
    player.touch("1002");
    dragTo(position(3));
    player.press("1001");
    ASSERT_EQ(standing(), "1-2--");
    // Each drag starts from the result of the one before. The second puts 1001 on position 5
    // although he is no hero of the back: a drag is not bound to the kind, as a tap is.
    const struct { int from; Point to; const char* expected; } drags[] = {
        {1, position(3), "2-1--"},  // they change places
        {3, position(5), "2---1"},
        {1, {360, 1200}, "----1"},  // beside the positions
    };
    for (const auto& [from, to, expected] : drags) {
        player.touch(position(from));
        // The small move comes before the hold time is over. It must not be taken for scrolling,
        // or the long press would not begin.
        player.drag(position(from) + Point{4, -3});  // no finger stays still
        dragTo(to);
        EXPECT_EQ(standing(), expected);
    }
    // The finger lies 40 off the centre in both directions, so the card has to be picked up
    // wherever it is touched, and not just in its middle.
    const Point corner = player.sees("1003")->worldBox().centre() + Point{40, 40};
    player.touch(corner);
    player.drag(corner + Point{4, 3});
    dragTo(position(5));
    // A hero from the list has no position to offer in exchange, so 1001 goes off the team instead
    // of changing places.
    EXPECT_EQ(standing(), "----3") << "from the list: the other leaves";
    leave();
    EXPECT_EQ(saved(100), words(10418) + ":----3");
}

TEST_F(LineUps, ADragInTheListScrollsInsteadOfPressing) {
    std::map<int, int> many;
    // Ids that the table lacks are left out. The powers fall from 999 for 1001 to 980 for 1020, so
    // no two are equal.
    for (int card = 1001; card < 1021; ++card)
        if (tables().card_attribute_sys.has(card)) many[card] = 2000 - card;
    own(many);
    open();
    // The finger moves without resting first, so this is neither a long press nor a tap, and the
    // team stays empty.
    player.touch("1001");
    player.drag({200, 400}, 0.1f);
    player.lift();
    EXPECT_EQ(standing(), "-----");
}

TEST_F(LineUps, TheOneKeyFillTakesTheStrongestOfBothKinds) {
    // The first case gives the third front position to 1006 with 500, because 1003 has just 100.
    // With 700 in the second case 1003 keeps it. A position stays free when nobody is left for it,
    // as in "1234-", and of two at the back the stronger stands on position 4.
    const struct { std::map<int, int> heroes; std::vector<int> back; const char* expected; } cases[] = {
        {{{1001, 900}, {1002, 800}, {1003, 100}, {1004, 700}, {1005, 600}, {1006, 500}}, {1004, 1005, 1006}, "12645"},
        {{{1001, 900}, {1002, 800}, {1003, 700}, {1004, 700}, {1005, 600}, {1006, 500}}, {1004, 1005, 1006}, "12345"},
        {{{1001, 900}, {1002, 800}, {1003, 100}, {1004, 700}}, {1004}, "1234-"},
        {{{1005, 10}, {1006, 20}}, {1005, 1006}, "---65"},
    };
    for (const auto& [heroes, back, expected] : cases) {
        own(heroes, back);
        // Leaving stores the line-up, so without this the next case would open with the team of
        // the one before.
        Settings::clear();
        open();
        player.press("Btn_onekey");
        EXPECT_EQ(standing(), expected);
        leave();
    }
}

TEST_F(LineUps, ADeletedOneStaysAway) {
    own({{1001, 100}, {1002, 90}, {1003, 80}});
    save(0, "A", {"1001", "0", "0", "0", "0"});
    save(1, "B", {"0", "1002", "0", "0", "0"});
    save(2, "C", {"0", "0", "1003", "0", "0"});
    open();
    // Chooses a line-up by its number, counted from 0, before the deletion.
    player.press("1");
    player.press("Button_del");
    leave();
    // The line-ups behind the deleted one move down by one id: C is found at 101 and nothing
    // remains at 102. Leaving must not write the old one back.
    EXPECT_EQ(saved(101) + saved(102), "C:--3--none");
}

TEST_F(LineUps, AreAddedNamedAndDeleted) {
    own({{1001, 100}, {1002, 90}, {1003, 80}, {1004, 70}});
    save(0, "A", {"1001", "0", "0", "0", "0"});
    save(1, "B", {"0", "1002", "0", "0", "0"});
    save(2, "C", {"0", "0", "1003", "0", "0"});
    save(4, "lost", {"1001", "0", "0", "0", "0"});  // behind a gap
    // The setting holds the id of a line-up, not its slot: 101 is B.
    Settings::setNumber("rw06", 101);
    open();
    EXPECT_EQ(standing(), "-2---") << "the one that the mode remembers";

    // The new one takes slot 3, the gap before "lost". It copies 1002 from B, which was being
    // shown, and not 1003 from C, and puts him on position 3 although he stood on 2.
    player.press("Button_lineup_add");
    EXPECT_EQ(standing(), "--2--") << "begins with the first hero of the one before";
    player.press("name_field");
    player.type("D");
    player.closeKeyboard();
    player.press("name_field");
    // This name is the separator itself. It is refused, and the line-up keeps the name D that was
    // typed before.
    player.type("$&*#|#*&$");
    player.closeKeyboard();
    player.press("1004");
    leave();
    EXPECT_EQ(saved(103), "D:4-2--");

    // Leaving has made the mode remember the line-up shown last, so B has to be chosen again
    // before it can be deleted.
    Settings::setNumber("rw06", 101);
    open();
    player.press("Button_del");
    EXPECT_EQ(standing(), "1----");
    // Read before leaving: C, D and "lost" have moved down by one and 104 is free as soon as the
    // button was pressed.
    EXPECT_EQ(saved(101) + saved(102) + saved(103) + saved(104), "C:--3--D:4-2--lost:1----none") << "a killed program would lose one";
    leave();
    // After the deletion A is shown, so its id is what the mode remembers.
    EXPECT_EQ(Settings::number("rw06"), 100);
    EXPECT_EQ(saved(100), "A:1----");
}

TEST_F(LineUps, ATeamIsStoredOnceTheServerHasIt) {
    using namespace client_protocol;
    own({{1001, 100}, {1002, 90}, {1003, 80}}, {1003});
    // Each row has the mode, the command that carries its team to the server and the setting that
    // remembers its line-up.
    const std::tuple<LineUpMode, int, std::string> modes[] = {{LineUpMode::MainTeam, CP_REFRESH_TEAM, "rw00"},
                                                              {LineUpMode::Arena, CP_ARENA_TEAM, "rw05"}};
    for (const auto& [mode, command, key] : modes) {
        SCOPED_TRACE(key);
        // Plays the server's reply to a request that carried the given team. The arena is answered
        // with its own message, into which the list is copied; the main team gets the team back.
        const auto serverTakes = [&, mode = mode, command = command](const Cmd::Team& team) {
            Cmd::ArenaInfo arena;
            *arena.mutable_list() = team.list();
            if (mode == LineUpMode::Arena) answer(*editor, command, team, arena);
            else answer(*editor, command, team, team);
        };
        // Both modes store under id 100, so what the first one left has to go before the second
        // begins.
        Settings::clear();
        mainTeam(Texts(5, "0"));
        open(mode);
        player.press("1001");
        // Taken while the editor still exists. It is the team that the press below tries to send,
        // and later the replies refer to it.
        const Cmd::Team first = teamMessage(editor->getCamp());
        player.press("Button_back");  // without a connection
        player.wait(0.2f);
        ASSERT_TRUE(editor);
        // Without a connection this dialog comes up over the scene. It is closed so that the
        // editor can be used again.
        for (Node* one : Stage::scene()->children())
            if (auto* const dialog = as<UIlianjieshibai>(one)) dialog->close();
        EXPECT_EQ(saved(100), "none");
        serverTakes(first);
        EXPECT_FALSE(editor);
        EXPECT_EQ(saved(100), words(10418) + ":1----");
        EXPECT_EQ(Settings::number(key), 100);

        // The editor now shows 1001 and 1002, but the reply confirms just 1001. It belongs to an
        // older team, so it neither closes the editor nor changes what is stored.
        open(mode);
        player.press("1002");  // after the way out was asked for
        serverTakes(first);
        ASSERT_TRUE(editor);
        EXPECT_EQ(saved(100), words(10418) + ":1----");
        // Closing from outside is not leaving: the change to 1002 is dropped, since the server was
        // not given it.
        editor->close();
        player.wait(0.1f);
        EXPECT_EQ(saved(100), words(10418) + ":1----") << "closed by something else";
    }
}

TEST_F(LineUps, TheNextOneCanAlwaysBeAdded) {
    own({{1001, 100}});
    open();
    // One line-up exists from the start, so one press fewer than the limit is needed. A single
    // hero is enough, as the new ones begin with the hero of the one before.
    for (int count = 2; count <= LineUpData::most; ++count) player.press("Button_lineup_add");
    EXPECT_FALSE(player.sees("Button_lineup_add"));
    leave();
    EXPECT_NE(saved(109), "none");
}

}  // namespace
