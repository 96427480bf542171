/*
 * Dresses, strengthens, advances and trains hero 1002 through the screens and reads most results
 * from the account instead of the display. The fixture hands out the materials and opens a screen
 * by name with the strings or the number it expects; Trainer sends a training request with no
 * screen at all. Worn pieces are found in two steps: the hero's slot holds the number of an owned
 * piece, 0 when empty, and the item data give its level and kind. Gold, power and counts are noted
 * just before the step under test, so that earlier gifts do not blur the difference.
 */
#include "tests/journeys/Journey.h"

#include "config/rules/Items.h"
#include "state/Shorthand.h"
#include "ui/ServerTalk.h"
#include "ui/UIObjectManger.h"

namespace {

struct Trainer : Object, ServerTalk {
    Trainer() {
        // Captures nothing and writes to the account alone, so the handler needs nothing from the
        // object that asked.
        reply<Cmd::TrainHero_Response>(11207, "%s", [](const auto& trained) { account().updateHeroFromNet(trained); });
    }
    void train(int hero, int potions) {
        Cmd::TrainHero_Request request;
        request.set_hid(hero);
        Cmd::SimpleItem& item = *request.add_list();
        item.set_tid(100101);
        item.set_num(potions);
        ask(11207, request);
    }
};

// A hero puts equipment on, makes it stronger, and learns.
class Equipment : public Journey {
protected:
    Equipment() {
        closeNotices();
        enterGame();
        // The 30 potions of 100101 are just what the tests hand to train; a test that trains twice
        // would need more.
        for (const auto& [item, count] : std::map<int, int>{{100110, 100000}, {300002, 4}, {300001, 1}, {300005, 1}, {100101, 30}}) give(item, count);
    }
    void open(const std::string& screen, Object* conf) {
        QvCommon::GotoAssignUi(screen, conf, UIObjectManger::sharedUIObjectManger()->m_curMainCity);
        player->wait(0.5f);
    }
    static const AccountHero_ST& hero() { return account().getHeroDataWithStringID(1002); }
    static int owned(int item) { return account().getItemDataWithIntID(item).m_count; }
    static int level(int slot) { return account().getItemDataWithIntID(hero().m_equip[slot]).m_level; }
};

TEST_F(Equipment, IsWornStrengthenedAndTakenOff) {
    const auto power = [] { return account().getHeroWarDataWithID(1002).power; };
    const int bare = power();
    // The second string is the hero and the third the slot, which is why the checks below look at
    // m_equip[1].
    open("UIHeroEquipIntensify", dataOf({"", "1002", "1", "1"}));
    picture("equip/wear");
    press("panel_item");
    player->wait(0.5f);
    EXPECT_GT(hero().m_equip[1], 0);
    EXPECT_GT(power(), bare);
    press("Button_qh");
    player->wait(0.5f);
    picture("equip/strengthen");
    const int gold = account().m_gold;
    player->waitsForAnswers = false;
    // With the answers held, the second press surely falls before the first is answered. One
    // request, level 2 and 100 gold less show that it was ignored.
    server.hold(true);
    for (int i = 0; i < 2; ++i) player->press("btn_qh");  // the second one too early
    server.hold(false);
    player->waitsForAnswers = true;
    player->wait(0.5f);
    picture("equip/strengthened");
    EXPECT_EQ(sent(client_protocol::CP_INTENSIFY_ITEM), 1);
    EXPECT_EQ(level(1), 2);
    EXPECT_EQ(account().m_gold, gold - 100);

    for (const int slot : {0, 4}) {
        press("Button_fram", slot);
        press("panel_item");
        player->wait(0.5f);
    }
    press("Button_qh");
    // Measured once slots 0 and 4 are filled too, so that the gain after btn_qh_all comes from
    // strengthening and not from putting pieces on.
    const int dressed = power();
    press("btn_qh_all");
    player->wait(3);
    EXPECT_GT(power(), dressed);
    for (const int slot : {0, 1, 4}) EXPECT_EQ(level(slot), account().m_equipStrengthLimit) << slot;
    picture("equip/all");
    press("Button_sj");
    player->wait(0.5f);
    picture("equip/advance");
    press("Button_th");
    // Slot 4 was the last one chosen in the loop above, so it is this piece that comes off.
    press("Button_xx");
    player->wait(0.5f);
    EXPECT_EQ(hero().m_equip[4], 0);
    picture("equip/taken_off");
    press("btn_back");
    until("Button_39");
}

TEST_F(Equipment, AStrongPieceBecomesTheNextBetterOne) {
    tell("level 20");
    enterAgain();
    const auto sword = tables().getConfigtab_equipbase_sysDataST(300001);
    std::map<int, int> before;
    for (const auto& [item, count] : rules::pairsOf(sword.equip_advance_material)) {
        // Noted before the material is given. Whoever owns 3 and is given 5 must have 3 again
        // after the advance, which shows that exactly the price was taken.
        before[item] = owned(item);
        give(item, count);
    }
    open("UIHeroEquipIntensify", dataOf({"", "1002", "0", "1"}));
    press("panel_item");
    player->wait(0.5f);
    press("Button_qh");
    std::vector<Point> fingers;
    // Points and not widgets are kept, since the buttons give way to Button_sj_0 once the
    // strengthening is done.
    for (const char* button : {"btn_qh", "btn_yjqh", "btn_qh_all"}) fingers.push_back(until(button)->worldBox().centre());
    press("btn_yjqh");
    until("Button_sj_0");
    // These taps fall where the old buttons were. The piece must still be of its old kind
    // afterwards; the advance is left to the deliberate presses further down.
    for (const Point& finger : fingers) player->touch(finger), player->lift();  // once too often
    player->wait(3);
    ASSERT_GE(level(0), sword.equip_advance_level_require);
    EXPECT_EQ(account().getItemDataWithIntID(hero().m_equip[0]).m_configId, sword.id);
    // Noted after the strengthening, which costs gold itself, so that the difference below is the
    // price of the advance alone.
    const int gold = account().m_gold, strength = level(0);
    press("Button_sj");
    press("Button_sj_0");
    until("Button_17");
    player->wait(1);
    picture("equip/advanced");
    press("Button_17");
    EXPECT_EQ(account().getItemDataWithIntID(hero().m_equip[0]).m_configId, sword.equip_next_id);
    EXPECT_EQ(level(0), strength);
    EXPECT_EQ(account().m_gold, gold - sword.equip_advance_gola_expend);
    for (const auto& [item, count] : before) EXPECT_EQ(owned(item), count) << item;
}

// With a better one in the bag, the list of those to put on opens under the finger.
TEST_F(Equipment, WhoeverStrengthensOnceTooOftenPutsNothingElseOn) {
    tell("level 20");
    tell("heroes 20");
    enterAgain();
    give(300001, 7);
    open("UIHeroEquipIntensify", dataOf({"", "1002", "0", "1"}));
    press("panel_item");
    player->wait(0.5f);
    const int sword = hero().m_equip[0];
    // Given only when the first piece is already on, so that the press on panel_item above cannot
    // pick it. From here on the bag holds something better to change to.
    give(300101, 1);
    press("Button_qh");
    std::vector<Point> fingers;
    for (const char* button : {"btn_qh", "btn_yjqh", "btn_qh_all"}) fingers.push_back(until(button)->worldBox().centre());
    press("btn_qh");
    until("Button_xx");
    picture("equip/choice");
    // Half a second after each tap lets a screen that it opens appear before the next finger
    // lands. The same piece at level 2 means that none of the three changed or strengthened
    // anything.
    for (const Point& finger : fingers) player->touch(finger), player->lift(), player->wait(0.5f);
    EXPECT_EQ(hero().m_equip[0], sword);
    EXPECT_EQ(level(0), 2);
}

TEST_F(Equipment, TheHeroScreenGoesOnWithTheHeroOfTheArrows) {
    open("UIHeroDetails", dataOf(1002));
    press("btn_fram", 1);
    press("Button_y");
    press("btn_back");
    player->wait(0.5f);
    // Button_y has moved from hero 1002 to 1001. Going back must keep that one instead of
    // returning to the hero the screen was opened with.
    EXPECT_EQ(player->reads("txt_name"), tables().getConfigtab_card_attribute_sysDataST(1001).hero_name);
}

// Presses on one skill reach the server together, and none is lost when the screen is closed at once.
TEST_F(Equipment, SkillsRiseWithEveryPress) {
    const Hold<Trainer> trainer = make<Trainer>();
    trainer->train(1002, 30);
    player->wait(0.5f);
    // Everything below builds on the training, so the test stops here if it has not worked.
    ASSERT_EQ(hero().m_level, 6);
    const int gold = account().m_gold;
    open("UIHeroSkill", dataOf(1002));
    for (int i = 0; i < 3; ++i) {
        player->press("btn_lvup", 0);
        player->wait(0.1f);
    }
    picture("equip/skills");
    // Three presses within 0.3 seconds are still being collected, so the account shows the old
    // level. A second later they have gone out together and it shows 4.
    EXPECT_EQ(hero().m_skillLevel[0], 1) << "the server has not heard of it";
    player->wait(1);
    EXPECT_EQ(hero().m_skillLevel[0], 4);
    // A step costs 50 times the level it starts from: 50, 100 and 150 up to level 4, and 200 for
    // the next one below.
    EXPECT_EQ(account().m_gold, gold - 50 - 100 - 150);

    player->press("btn_lvup", 0);
    // Closed without the pause in which presses are collected, so closing itself has to send what
    // is still pending.
    player->press("btn_close");
    player->wait(0.5f);
    EXPECT_FALSE(player->sees("btn_lvup", 0));
    EXPECT_EQ(hero().m_skillLevel[0], 5);
    EXPECT_EQ(account().m_gold, gold - 50 - 100 - 150 - 200);

    open("UIHeroSkill", dataOf(1002));
    player->press("btn_lvup", 0);
    NewHandManger::closeAllSenceUI();  // as the guide does
    // Waits for any rise; the check after it then demands exactly one level, so a press sent twice
    // would be noticed.
    untilTrue([] { return hero().m_skillLevel[0] > 5; });
    EXPECT_EQ(hero().m_skillLevel[0], 6);
}

// Nobody shows the answer any more, but the potions are gone and the levels are there.
TEST_F(Equipment, WhatAClosedScreenHasAskedForCounts) {
    const int potions = account().getItemDataWithIntID(100101).m_count;
    {
        // The Hold ends with this block, directly after the request, so the answer comes when its
        // sender has been let go.
        const Hold<Trainer> closing = make<Trainer>();
        closing->train(1002, 30);
    }
    untilTrue([] { return hero().m_level > 1; });
    EXPECT_EQ(hero().m_level, 6);
    EXPECT_EQ(account().getItemDataWithIntID(100101).m_count, potions - 30);
}

TEST_F(Equipment, TheCatalogueShowsEveryHero) {
    press("Button_34_0");
    player->wait(0.5f);
    press("Image_30", 1009);
    player->wait(0.5f);
    EXPECT_EQ(player->reads("txt_name"), "凤凰");
    press("btn_skill", 201009);
    press("Button_18");
    press("Button_back");
    until("Button_39");
}

// Two lessons of the new player's guide, from where the city sends the player.
TEST_F(Equipment, TheGuideTeachesToWearAndToLearn) {
    const Hold<Trainer> trainer = make<Trainer>();
    trainer->train(1002, 30);
    player->wait(0.5f);
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    // Plays the lessons from one number to another by touching the hole named pm that the guide
    // leaves open, or a fixed point when there is none. It gives up after 60 rounds of half a
    // second and returns the number reached, so a failed comparison tells where the guide got
    // stuck.
    const auto follow = [&](const char* screen, Object* conf, int from, int to) {
        guide.m_isNewHand = true;
        guide.m_tid = from;
        open(screen, conf);
        for (int i = 0; i < 60 && guide.m_tid < to; ++i) {
            picture("equip/guide_" + std::to_string(guide.m_tid));
            Widget* const hole = player->sees("pm");
            player->touch(hole ? hole->worldBox().centre() : Point{360, 900});
            player->lift();
            player->wait(0.5f);
        }
        // Switched off before returning, so that closing the screens and the checks that follow
        // are not guided.
        guide.m_isNewHand = false;
        return guide.m_tid;
    };
    EXPECT_EQ(follow("UIHeroEquipIntensify", dataOf({"", "1002", "1", "1"}), 8750, 8754), 8754);
    EXPECT_EQ(level(1), account().m_equipStrengthLimit);
    NewHandManger::closeAllSenceUI();
    player->wait(0.5f);
    EXPECT_EQ(follow("UIHeroSkill", dataOf(1002), 8810, 8813), 8813);
    // Skill presses are collected before they are sent, so the level is read a second later. One
    // lesson press takes it from 1 to 2.
    player->wait(1);
    EXPECT_EQ(hero().m_skillLevel[0], 2);
}

}  // namespace
