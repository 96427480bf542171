// Equipment, skills and the cards of heroes.
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/hero/UIxiangqing.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "tests/screens/OwnGame.h"

#include <algorithm>

namespace {

// The fixture gives the account three heroes and plenty of gold, level 10 and a strengthening
// limit of 10. Tests change only the value they are about, and do so before the screen opens.
class Equipment : public OwnGame {
protected:
    Equipment() {
        own({{1001, 1}, {1002, 1}, {1008, 1}});
        account().m_level = 10;
        account().m_gold = 100000;
        account().m_equipStrengthLimit = 10;
    }
    // A wearer of 0 means that the piece lies in the bag, so most rows need only id, template and
    // level.
    struct Piece { int id, tid, level, wearer = 0, count = 1; };
    // Fills the account through the same kind of item list that the server sends. Tests call it
    // again with the same ids and count on the new values.
    void bag(const std::vector<Piece>& pieces) {
        Cmd::ItemList list;
        for (const auto& [id, tid, level, wearer, count] : pieces) {
            Cmd::Item& item = *list.add_list();
            item.set_id(id);
            item.set_tid(tid);
            item.set_level(level);
            item.set_htid(wearer);
            item.set_num(count);
        }
        account().initItemList(list);
    }
    UIHeroEquipIntensify& open(int slot, int tab = 1) { return show(UIHeroEquipIntensify::create(1002, slot, tab)); }
    // Joins the names of all panels in sight. If two were shown at once, the result would match no
    // expected name and the test would fail.
    std::string tab() {
        std::string shown;
        for (const char* panel : {"Panel_qh", "Panel_sj", "Panel_equip"})
            if (player.sees(panel)) shown += panel;
        return shown;
    }
    // Looks through everything in the scene, because a message need not belong to the screen that
    // caused it.
    bool says(int text) {
        for (Node* node : Stage::scene()->children())
            if (hasText(*node, words(text))) return true;
        return false;
    }
    // Goes down the tree depth first and wants the whole text to be equal; a part of a longer line
    // does not count.
    static bool hasText(Node& node, const std::string& text) {
        const auto* own = as<Text>(&node);
        const auto below = node.children();
        return (own && own->text() == text) || std::ranges::any_of(below, [&](Node* one) { return hasText(*one, text); });
    }
};

// The tab is that of what can be done with the piece; what is better to wear comes first.
TEST_F(Equipment, OpensTheTabThatHelps) {
    const int armour = 300002, better = 300102, ore = 104011;
    // The third and fourth rows have the same bag and differ only in the hero's level: at 40 the
    // better armour wins and the wearing tab opens, at the default 5 it is passed over and
    // strengthening is offered.
    const struct { const char* name; std::vector<Piece> bag; int gold; const char* tab; int level = 5; } cases[] = {
        {"nothing is worn", {}, 100000, "Panel_equip"},
        {"it can be strengthened", {{1, armour, 3, 1002}}, 100000, "Panel_qh"},
        {"a better one lies in the bag", {{1, armour, 3, 1002}, {2, better, 1}}, 100000, "Panel_equip", 40},
        {"she is too young for it", {{1, armour, 3, 1002}, {2, better, 1}}, 100000, "Panel_qh"},
        {"it can advance", {{1, armour, 10, 1002}, {2, ore, 1, 0, 9}}, 100000, "Panel_sj"},
        {"without gold the tab stays", {{1, armour, 3, 1002}}, 0, "Panel_qh"}};
    for (const auto& [name, pieces, gold, expected, level] : cases) {
        SCOPED_TRACE(name);
        account().getHeroDataWithStringID(1002).m_level = level;
        bag(pieces);
        account().m_gold = gold;
        // Level, bag and gold have to be set by now, since the tab is read right after the screen
        // has been made.
        UIHeroEquipIntensify& screen = open(1);
        EXPECT_EQ(tab(), expected);
        // Without this the panels of one case would still be in sight when the next one is read.
        screen.leave();
    }
}

TEST_F(Equipment, OffersWhatTheHeroCanWear) {
    // Piece 1 is worn by the hero herself and 4 by another one. Pieces 5, 6 and 7 are free but
    // must not be offered either; 7 is a template that other tests open at place 0, not 1.
    bag({{1, 300002, 3, 1002}, {2, 300002, 3}, {3, 300002, 4}, {4, 300002, 1, 1001}, {5, 300012, 1}, {6, 300202, 1}, {7, 300001, 1},
         {8, 300102, 1, 0, 2}});
    account().getHeroDataWithStringID(1002).m_level = 6;
    open(1, 3);
    std::map<int, int> offered;
    int arrows = 0;
    for (Node* cell : player.sees("ScrollView_equip")->children()) {
        // The tag of a cell is the id of its piece. Piece 8 has a count of 2 and gets two cells,
        // which is why a map of counts is compared and not a set.
        ++offered[cell->tag];
        // Adds 1 for each visible arrow. Of the four cells, piece 2 has the template and level of
        // the one worn and gets none; piece 3 and both copies of 8 make 3.
        arrows += as<Widget>(cell)->at("Image_up").visible;
    }
    EXPECT_EQ(offered, (std::map<int, int>{{2, 1}, {3, 1}, {8, 2}})) << "not those of others, of magicians, or for higher levels";
    EXPECT_EQ(arrows, 3) << "all but the one that is as good";
}

TEST_F(Equipment, SaysWhyAPieceCannotRise) {
    const int sword = 300001;
    // Each row leaves one reason: level 20 is far below the limit of 90 but too high for another
    // rule, 18 has reached the limit of 18, and 5 has room to rise but only 99 gold.
    const struct { int level, limit, gold, text; } cases[] = {
        {20, 90, 100000, 10172}, {18, 18, 100000, 10155}, {5, 18, 99, 10098}};
    for (const auto& [level, limit, gold, text] : cases) {
        SCOPED_TRACE(words(text));
        bag({{1, sword, level, 1002}});
        account().m_equipStrengthLimit = limit;
        account().m_gold = gold;
        UIHeroEquipIntensify& screen = open(0);
        player.press("btn_qh");
        EXPECT_TRUE(says(text));
        screen.leave();
        // Gives the message time to go before the next row looks for its own.
        player.wait(3);
    }
}

TEST_F(Equipment, AdvancingNeedsMaterialsAndLevels) {
    // A piece of level 9 with one ore of the two needed. The missing ore is what gets reported;
    // the second half supplies plenty of ore, so that the level is the only thing left to complain
    // about.
    bag({{1, 300001, 9, 1002}, {2, 104011, 1, 0, 1}});
    UIHeroEquipIntensify& screen = open(0);
    player.press("Button_sj");
    EXPECT_EQ(player.reads("txt_have") + player.reads("txt_need"), "1/2");
    player.press("Button_sj_0");
    EXPECT_TRUE(says(10158));
    screen.leave();
    player.wait(3);

    bag({{1, 300001, 9, 1002}, {2, 104011, 1, 0, 28888}});
    open(0);
    player.press("Button_sj");
    // The five digits of 28888 are the wide case: if they broke into a second line, this text
    // would be higher than its neighbour.
    EXPECT_EQ(player.sees("txt_have")->size().height, player.sees("txt_need")->size().height) << "stands in one line";
    player.press("Button_sj_0");
    EXPECT_TRUE(says(10174));
}

TEST_F(Equipment, AnAdvancedPieceIsShownAtOnce) {
    bag({{1, 300001, 10, 1002}, {2, 104011, 1, 0, 2}});
    UIHeroEquipIntensify& screen = open(0);
    EXPECT_EQ(tab(), "Panel_sj");
    Cmd::BuItem reply;
    reply.set_final(500);
    // The piece keeps its id 1 while its template goes from 300001 to 300101, so the screen has to
    // notice a change within the same item.
    Cmd::Item& piece = *reply.add_list();
    piece.set_id(1);
    piece.set_tid(300101);
    piece.set_num(1);
    piece.set_level(10);
    piece.set_htid(1002);
    // No count is set for the ore, and it is read as none left: the last check expects "0/2".
    Cmd::Item& ore = *reply.add_list();
    ore.set_id(2);
    ore.set_tid(104011);
    Cmd::TemplateIdx_Request request;
    // The request carries the id of the piece, not the number of its template.
    request.set_tid(1);
    answer(screen, 11405, request, reply);
    EXPECT_EQ(account().m_gold, 500);
    player.wait(1);
    player.press("Button_17");  // the news of it
    player.press("Button_sj");
    // The piece is now 300101, so the tab has to name the step after it, 300201.
    EXPECT_EQ(player.reads("txt_name"), words(10163) + tables().getConfigtab_equipbase_sysDataST(300201).equip_name);
    EXPECT_EQ(player.reads("txt_have") + player.reads("txt_need"), "0/2");
    player.wait(3);
}

TEST_F(Equipment, TheArrowsGoRoundAllOwnHeroes) {
    // Different levels make the attack value tell whose piece is shown. From 1002 the first arrow
    // leads to 1001 with 6, then round the end to 1008 with 16 and back to 1002 with 11; the other
    // arrow returns to 16.
    bag({{1, 300001, 2, 1001}, {2, 300001, 7, 1002}, {3, 300011, 12, 1008}});
    open(0);
    std::string attacks;
    for (const char* arrow : {"Button_y", "Button_y", "Button_y", "Button_z"}) {
        player.press(arrow);
        attacks += player.reads("txt_1val") + " ";
    }
    EXPECT_EQ(attacks, "6 16 11 16 ") << "the chosen place stays";
}

TEST_F(Equipment, SkillsTellWhatTheyDo) {
    // The texts are for skill level 2, and the value is (base + grow * level) * factor where
    // damage is told: (30 + 6 * 2) * 1 = 42, and with a factor of 0.5 it is 21. Rows that show a
    // share turn it into percent, 0.25 into "25%". Two rows expect no text at all.
    const struct { int damage, main, kind, base, grow; float share, factor; std::string text; } cases[] = {
        {1, 1, -1, 30, 6, 1.1f, 1, words(101991) + "42" + words(101992)},
        {2, 1, -1, 30, 6, 1.1f, 0.5f, words(102001) + "21" + words(102002)},
        {1, 1, -1, 30, 0, 1, 1, ""},
        {1, 2, 41, 150, 0, 3, 1, words(101971) + "150" + words(101972)},
        {1, 2, 3, 8, 2, 0, 1, words(102011) + "12" + words(102012)},
        {-1, 3, 9, 0, 0, 0.25f, 0, words(10180) + words(10195) + "25%"},
        {-1, 4, 16, 5, 2, 0, 1, words(10186) + words(10194) + "9" + words(10196)},
        {-1, 4, 31, 0, 0, 0.3f, 0, words(10192) + "30%"},
        {-1, 3, 1, 0, 0, 0, 0, ""}};
    auto skill = tables().getConfigtab_skill_visual_effectDataST(201002);
    // The skill is pointed at a row of the test's own, which the loop below overwrites for each
    // case.
    skill.skill_effect_id = "219999";
    tables().skill_visual_effect.store(skill);
    for (const auto& one : cases) {
        // Starting from an existing row keeps sensible values in the columns that the cases don't
        // set.
        auto row = tables().getConfigtab_skill_effectDataST(210000);
        row.id = 219999;
        row.skill_demage_type = one.damage;
        row.skill_main_type = one.main;
        row.skill_effect_type = one.kind;
        row.skill_base_damage = one.base;
        row.skill_upgrade_effect = one.grow;
        row.self_act_parameter = one.share;
        row.skill_add_parameter = one.factor;
        tables().skill_effect.store(row);
        EXPECT_EQ(skillEffects(201002, 2), one.text);
    }
}

TEST_F(Equipment, LevelsThatTheServerDoesNotConfirmFallBack) {
    const auto level = [&] { return player.sees("Panel_49", 0)->at("txt_lvl").text(); };
    // The first round keeps the screen open and goes on to the refusal; the second closes it while
    // the new level is still waiting to be sent.
    for (const bool closes : {false, true}) {
        // A link rather than a reference, because it can still be asked after the screen is gone.
        const Link<UIHeroSkill> skills = show(UIHeroSkill::create(1002));
        player.press("btn_lvup", 0);
        EXPECT_EQ(level(), "LV2");
        if (closes) player.press("btn_close");
        player.wait(0.6f);  // it is sent, in vain
        EXPECT_EQ(!skills, closes);
        if (!skills) break;
        EXPECT_EQ(level(), "LV1");
        QvCommon::CloseUiByName("UIlianjieshibai");

        player.press("btn_lvup", 0);
        EXPECT_EQ(level(), "LV2");
        // The new level is shown at once but sent only after a moment. A refusal in between must
        // take it back and also stop the sending, or the window about the failed connection would
        // appear after the wait.
        _SocketData refusal{client_protocol::CP_STAR_HERO, 11002, ""};  // of something else, before it is sent
        ClientSocketManger::sharedClientSocketManger()->sendHandler(&refusal);
        EXPECT_EQ(level(), "LV1");
        player.wait(0.6f);
        EXPECT_FALSE(player.sees("Button_qd_0_0")) << "it was sent all the same";
        skills->close();
        QvCommon::CloseUiByName("UIPrompt");
    }
}

TEST_F(Equipment, PropertiesSplitOffWhatSkillsAndPiecesAdd) {
    HeroWarData_ST& war = account().getHeroWarDataWithID(1002);
    war.physicsAttack = 520;
    war.physicsAttackBonus = 40;
    war.armor = 30;
    // Without a bonus there is no plus sign. The total of attack includes its bonus, so 520 with
    // 40 is shown as 480+40; crit loses its fraction, and a bonus of 0.5 is too small to be
    // written.
    war.armorBonus = 0;
    war.crit = 12.7f;
    war.critBonus = 0.5f;
    show(UIHeroProperty::create(1002));
    EXPECT_EQ(player.reads("text_attack"), "480+40");
    EXPECT_EQ(player.reads("text_def"), "30");
    EXPECT_EQ(player.reads("text_baoji"), "12");
}

// Chips come from stages that open one after the other, or from a building.
TEST_F(Equipment, ACardShowsTheWaysToItsChips) {
    auto chips = tables().getConfigtab_item_base_sysDataST(101020);
    chips.item_sources = "400101,400102,400201";
    tables().item_base_sys.store(chips);
    // Opens a new card for each reading, so that the ways are worked out from the present state of
    // the account.
    const auto open = [&] {
        UIxiangqing& card = show(UIxiangqing::create(1020));
        std::string ways;
        for (const int stage : {400101, 400102, 400201}) ways += player.sees("Button_22", stage)->enabled ? "open " : "locked ";
        card.close();
        return ways;
    };
    EXPECT_EQ(open(), "open locked locked ");
    won(400101, 1);
    EXPECT_EQ(open(), "open open locked ");
    // Winning 400112 opens the first stage of the next chapter, 400201, which the win of 400101
    // did not.
    won(400112, 1);
    EXPECT_EQ(open(), "open open open ");
    account().m_level = 1;
    EXPECT_EQ(open(), "open open locked ") << "a chapter asks for a level";

    // A short number names a building instead of a stage. The account is still at level 1 here, so
    // the way is locked.
    chips.item_sources = "2";
    tables().item_base_sys.store(chips);
    show(UIxiangqing::create(1020));
    EXPECT_EQ(player.reads("text_lock"), std::to_string(tables().getConfigtab_system_open_sysDataST(8113).open_num) + words(10014));
    EXPECT_FALSE(player.sees("Button_build")->enabled);
}

}  // namespace
