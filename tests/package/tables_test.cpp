// Tables against each other: a broken row shows only once a player gets that far.
#include "Package.h"
#include "battle/units/skills/SkillRules.h"
#include "config/rules/Goals.h"
#include "screens/hero/UIHeroSkill.h"

namespace {

using Tables = Package;

// Goes through the raw text of a table, before it is turned into numbers, because a bad number can
// no longer be told from a good one afterwards. `name` gives both the file and the label in
// messages.
template <class Row> void expectRows(const char* name) {
    // Only lends its field names and types to Row::each; its values are not looked at.
    const Row form;
    std::set<int> ids;
    EXPECT_TRUE(config::eachRow(name, config::tableText("xml/tab_" + std::string(name) + ".xml"),
        [&](const config::RowText& row) {
        Row::each(form, [&](const char* field, const auto& value) {
            const std::string_view text = row[field];
            // A field that is not a string must have text, made of digits, points and minus signs:
            // "-1" and "0.5" pass, while "" and "5a" fail.
            if constexpr (!std::is_same_v<std::decay_t<decltype(value)>, std::string>) {
                EXPECT_TRUE(!text.empty() && text.find_first_not_of("0123456789.-") == text.npos)
                    << name << ' ' << row["id"] << ": " << field << " is \"" << text << '"';
            }
        });
        int id = 0;
        row.read("id", id);
        // insert reports false in `second` when the id was there already.
        EXPECT_TRUE(ids.insert(id).second) << name << " has " << id << " twice";
    })) << name;
}

TEST_F(Tables, EveryRowIsReadAsItIsWritten) {
// Makes both the row type and the file name from one word, so vip_sys becomes
// tab_vip_sysDataStruct and "vip_sys". The language table has "language_" in its type but
// "language_data" in its file, which is why it gets a call of its own.
#define EXPECT_ROWS(table) expectRows<tab_##table##DataStruct>(#table);
    ALL_TABLES(EXPECT_ROWS)
#undef EXPECT_ROWS
    expectRows<tab_language_DataStruct>("language_data");
}

// Code counts these rows, or reaches them by adding to the first.
TEST_F(Tables, CountedRowsHaveNoGaps) {
    // `first` is the id that the numbering has to start with, and `atLeast` the fewest rows
    // allowed. With 0 for `atLeast` a table may be empty.
    struct Numbering {
        const char* name;
        std::vector<int> ids;
        int first, atLeast;
    };
    for (const auto& [name, ids, first, atLeast] : std::vector<Numbering>{
             {"role_name_sys", tables.role_name_sys.ids(), 800000, 1},
             {"role_icon_data", tables.role_icon_data.ids(), 12400, 28},
             {"system_open_sys", tables.system_open_sys.ids(), 8100, 14},
             {"city_exp", tables.city_exp.ids(), 8500, 61},
             {"vip_sys", tables.vip_sys.ids(), 242000, 16},
             {"charge_database", tables.charge_database.ids(), 613000, 1},
             {"synopsis_allocation", tables.synopsis_allocation.ids(), 8200, 0},
             {"skill_upgrade", tables.skill_upgrade.ids(), 230001, 60},
             {"harm_rank_date", tables.harm_rank_date.ids(), 250000, 14},
             {"intensify_demand_sys", tables.intensify_demand_sys.ids(), 310000, 102},
             {"market_refresh_data", tables.market_refresh_data.ids(), 241101, 3},
             {"alchemy_database", tables.alchemy_database.ids(), 242991, 120},
             {"task_integral_reward_data", tables.task_integral_reward_data.ids(), 14000, 5},
             {"activity_data_sys", tables.activity_data_sys.ids(), 12700, 1},
             {"sign_data_sys", tables.sign_data_sys.ids(), 610100, 93},
             {"pvp_rank_sys", tables.pvp_rank_sys.ids(), 240000, 28},
             {"pvp_times", tables.pvp_times.ids(), 241000, 1}}) {
        EXPECT_GE(int(ids.size()), atLeast) << name;
        if (!ids.empty()) {
            // Ascending ids without repeats have no gap exactly when the last is the first plus
            // their number less one: 16 rows from 242000 must end at 242015. An empty list has no
            // front or back to compare, hence the condition around this.
            EXPECT_TRUE(ids.front() == first && ids.back() == first + int(ids.size()) - 1) << name;
        }
    }
}

// The checks that the tests below share. They use EXPECT, so a test goes on after a failure and
// reports further broken references in the same run. `where` tells which row named the missing
// thing.
class References : public Package {
protected:
    // Items and equipment share one range of numbers: from rules::firstEquipment upwards an id is
    // looked up among the equipment, below it among the items.
    void expectThing(int id, const std::string& where) {
        EXPECT_TRUE(id >= rules::firstEquipment ? tables.equipbase_sys.has(id) : tables.item_base_sys.has(id))
            << where << " names the missing thing " << id;
    }
    // A list holds pairs of thing and count: "7,2;9,1" means two of 7 and one of 9. "-1" or an
    // empty text means no reward. The count has to be positive, and a pair of the wrong length
    // still has its first number checked.
    void expectRewards(const std::string& list, const std::string& where) {
        if (list == "-1" || list.empty()) return;
        for (const std::string& one : StrSplit::split(list, ";")) {
            const auto pair = numbersIn(one);
            EXPECT_TRUE(pair.size() == 2 && pair[1] > 0) << where << ": " << list;
            if (!pair.empty()) expectThing(pair[0], where);
        }
    }
    // The opposite way round from the other checks: each stage that a thing gives as its source
    // must have that thing among its drops or its boss's drops.
    void expectSources(int thing, const std::string& text) {
        for (const int id : numbersIn(text)) {
            const auto stage = tables.getConfigtab_checkpoints_sysDataST(id);
            // A semicolon before each list lets each entry start with one, the first included.
            // Searching for ";12," then finds thing 12 but neither 112 nor 120.
            const std::string drops = ";" + stage.drop_items + ";" + stage.boss_drop_items;
            EXPECT_NE(drops.find(";" + std::to_string(thing) + ","), drops.npos) << thing << " is not won again at " << id;
        }
    }
    // A skill that its level is too low for would weaken the monster that has it.
    void expectBlows(int monster, int quality, int level, const std::string& where) {
        const auto card = tables.card_attribute_sys.row(monster);
        // Four of the card's seven skills are looked at; 2, 5 and 6 are left out.
        for (const int id : {card.hero_skill_id1, card.hero_skill_id3, card.hero_skill_id4, card.hero_skill_id7}) {
            const auto skill = tables.skill_visual_effect.row(id);
            // A monster does not have a skill that demands a higher quality than its own, so the
            // numbers of that skill don't matter here.
            if (id == -1 || skill.quality_demand > quality) continue;
            for (const int effect : numbersIn(skill.skill_effect_id)) {
                const auto row = tables.skill_effect.row(effect);
                // At the demanded level a skill has one upgrade. With base 100, upgrade 20 and
                // demanded level 10, a monster of level 4 gets 100 + 20 * -5 = 0, which still
                // passes, and one of level 3 gets -20, which fails.
                EXPECT_GE(row.skill_base_damage + row.skill_upgrade_effect * (level + 1 - skill.level_demand), 0)
                    << where << ": " << monster << " with " << skill.skill_name;
            }
        }
    }
    // A template because each table has its own row type; `what` says in the message which kind of
    // row is missing.
    template <class Row> void expectRow(const config::ConfigTable<Row>& table, int id, const std::string& where,
        const char* what) {
        EXPECT_TRUE(table.has(id)) << where << " names the missing " << what << ' ' << id;
    }
};

TEST_F(References, Cards) {
    for (const auto& card : rowsOf(tables.card_attribute_sys)) {
        const std::string where = "card " + std::to_string(card.id);
        for (const int skill : {card.hero_skill_id1, card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4,
                                card.hero_skill_id5, card.hero_skill_id6, card.hero_skill_id7})
            if (skill != -1) expectRow(tables.skill_visual_effect, skill, where, "skill");
        // Skills 5 and 6 must have a row in the table, as checked above, but are not asked for a
        // rule here.
        for (const int skill : {card.hero_skill_id1, card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4, card.hero_skill_id7})
            EXPECT_TRUE(skill == -1 || !skillRule(skill).skills.empty()) << where << ": skill " << skill << " has no row in SkillRules.cpp";
        expectRow(tables.card_star_sys, card.star_quene, where, "star row");
        // One entry for each of the seven skill fields.
        EXPECT_EQ(StrSplit::split(card.skill_capacity, ";").size(), 7u) << where;
        // Both orders of attack have the normal one, which no quality locks.
        const auto orders = StrSplit::split(card.hero_skillrelease_rule, ";");
        EXPECT_EQ(orders.size(), 2u) << where;
        for (const std::string& order : orders) EXPECT_NE(order.find('2'), order.npos) << where;
        EXPECT_TRUE(card.move_speed > 0 && card.attact_interval > 0 && card.energy_pool > 0) << where;
        // Cards from 1500 on are not asked for shards or for the full run of quality rows. Stages
        // checks the quality rows of the monsters that it meets.
        if (card.id >= 1500) continue;

        const auto chips = numbersIn(card.star_shard_needs);
        // The shard's id comes first, then five amounts that may not fall: "7,10,20,50,100,150"
        // passes. Sorting is checked from the second number on, and the size is tested first so
        // that this start exists.
        EXPECT_TRUE(chips.size() == 6 && std::is_sorted(chips.begin() + 1, chips.end())) << where;
        if (!chips.empty()) expectThing(chips[0], where);
        for (int quality = 0; quality <= 13; ++quality) {
            // The last two digits are the quality and the card's number stands before them: card
            // 1203 with quality 13 has row 1120313. Stages builds the same id for its monsters, so
            // both places must change together.
            const int id = 1000000 + card.id * 100 + quality;
            expectRow(tables.card_quality_sys, id, where, "quality");
            expectRewards(tables.card_quality_sys.row(id).hero_advance_materials, where);
        }
    }
}

TEST_F(References, Skills) {
    for (const auto& skill : rowsOf(tables.skill_visual_effect)) {
        const std::string where = "skill " + std::to_string(skill.id);
        for (const int effect : numbersIn(skill.skill_effect_id)) expectRow(tables.skill_effect, effect, where,
            "effect");
        // Zero or less means that nothing flies, so there is no row to look for.
        if (skill.track_id > 0) expectRow(tables.skill_trajectory, skill.track_id, where, "flight");
    }
    for (const auto& effect : rowsOf(tables.skill_effect)) {
        const std::string where = "effect " + std::to_string(effect.id);
        // The type decides what a field means: type 41 keeps a card's id in skill_buff_position,
        // and type 43 keeps one in skill_base_damage. For these types the fields are references,
        // not a position or an amount.
        if (effect.skill_effect_type == 41) expectRow(tables.card_attribute_sys, effect.skill_buff_position, where,
            "summon");
        if (effect.skill_effect_type == 43) expectRow(tables.card_attribute_sys, effect.skill_base_damage, where,
            "body");
        // Effects of types 3 and 44 need both a duration and an interval above zero.
        if (effect.skill_effect_type == 3 || effect.skill_effect_type == 44) {
            EXPECT_TRUE(effect.skill_effect_time > 0 && effect.skill_effect_interval > 0) << where;
        }
    }
}

TEST_F(References, Stages) {
    for (const auto& stage : rowsOf(tables.checkpoints_sys)) {
        const std::string where = "stage " + std::to_string(stage.id);
        // The number of maps sets the number of waves. With "a.jpg,b.jpg" the first two monster
        // texts are read and the third is not looked at.
        const size_t waves = StrSplit::split(stage.checkpoint_resource, ",").size();
        const std::string* const texts[] = {&stage.checkpoint_monsters, &stage.checkpoint_monsters2,
            &stage.checkpoint_monsters3};
        // Ends the test rather than going on, since `texts` has three entries and the loop below
        // uses the wave as an index into it.
        ASSERT_TRUE(waves >= 1 && waves <= 3) << where;
        int bosses = 0;
        for (size_t wave = 0; wave < waves; ++wave) {
            std::set<int> places;
            for (const std::string& monster : StrSplit::split(*texts[wave], ";")) {
                // Of the seven numbers the first is the card, the second marks a boss when it
                // isn't 0, the third is the quality, the fifth the level and the sixth the place.
                // The count is asserted before any of them is read.
                const auto numbers = numbersIn(monster);
                ASSERT_EQ(numbers.size(), 7u) << where << ": " << monster;
                expectRow(tables.card_attribute_sys, numbers[0], where, "monster");
                expectRow(tables.card_quality_sys, 1000000 + numbers[0] * 100 + numbers[2], where, "monster's quality");
                // A wave has places 1 to 5 and no two monsters may share one, so it holds five at
                // most. The set is new for each wave, which lets the next wave use the same places
                // again.
                EXPECT_TRUE(numbers[5] >= 1 && numbers[5] <= 5 && places.insert(numbers[5]).second) << where << ": "
                    << monster;
                expectBlows(numbers[0], numbers[2], numbers[4], where);
                if (!numbers[1]) continue;
                ++bosses;
                // Waves count from 0 here, so in a stage of three the boss belongs to wave 2.
                EXPECT_EQ(wave, waves - 1) << where << ": the boss comes too early";
            }
            EXPECT_FALSE(places.empty()) << where << ": an empty wave never ends";
        }
        EXPECT_LE(bosses, 1) << where;
        EXPECT_TRUE(stage.checkpoint_progress >= 1 && stage.energy_expend >= 1 && stage.through_times >= 1) << where;
        if (stage.checkpoint_special_skill > 0) expectRow(tables.skill_visual_effect, stage.checkpoint_special_skill,
            where, "skill");
        for (const std::string* rewards : {&stage.first_blood_drop, &stage.drop_items,
            &stage.boss_drop_items}) expectRewards(*rewards, where);
        // A stage of type 1 has to give something for the first win; for other types "-1" is fine.
        EXPECT_TRUE(stage.checkpoint_type != 1 || stage.first_blood_drop != "-1") << where;
        const auto drops = numbersIn(stage.drop_show);
        EXPECT_LE(drops.size(), 8u) << where;
        // The shown drops are ids without counts, so they go to expectThing one by one and not
        // through expectRewards. A -1 among them is passed over.
        for (const int item : drops)
            if (item != -1) expectThing(item, where);
        for (const int story : numbersIn(stage.checkpoint_story_trigger_type))
            if (story > 0) expectRow(tables.synopsis_allocation, story, where, "story");
    }
}

TEST_F(References, Things) {
    for (const auto& item : rowsOf(tables.item_base_sys)) {
        const std::string where = "item " + std::to_string(item.id);
        // The page of potions, treasures and tickets names no stages; hero cards never lie in the bag.
        if (item.id > 101000 && item.item_sub_item != rules::HeroCard) expectSources(item.id, item.item_sources);
        if (item.item_sub_item == rules::HeroCard) expectRow(tables.card_attribute_sys, item.item_use_effect, where,
            "hero");
        // A fragment's recipe has two parts separated by a semicolon, and the second is a pair of
        // thing and count. The number of parts is asserted because that second one is read next.
        if (item.item_sub_item == rules::Fragment) {
            const auto recipe = StrSplit::split(item.item_compound, ";");
            ASSERT_EQ(recipe.size(), 2u) << where;
            expectRewards(recipe[1], where);
        }
    }
    for (const auto& piece : rowsOf(tables.equipbase_sys)) {
        const std::string where = "piece " + std::to_string(piece.id);
        if (piece.equip_quality == 0) expectSources(piece.id, piece.equip_source);  // the others grow from these
        expectRewards(piece.equip_advance_material, where);
        // Pieces up to quality 7 must lead to an existing next piece; above that equip_next_id is
        // not looked at.
        if (piece.equip_quality <= 7) expectRow(tables.equipbase_sys, piece.equip_next_id, where, "next piece");
        // The piece lists its kinds of attribute, and kind 4 keeps its numbers in the field
        // equip_4. A field can't be picked by a name made at run time, so `each` walks through
        // them and compares names. The text found must have two parts separated by a comma.
        for (const int kind : numbersIn(piece.equip_attribute, ";"))
            tab_equipbase_sysDataStruct::each(piece, [&](const std::string& field, const auto& value) {
                if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string>)
                    if (field == "equip_" + std::to_string(kind)) {
                        EXPECT_EQ(StrSplit::split(value, ",").size(), 2u) << where;
                    }
            });
    }
}

// A unit's own critical chance and evasion help its opponents: all cards have the same, and nothing may add to them.
TEST_F(References, WhatIsSoldAsAGainIsOne) {
    using std::pair;
    // Comparing pairs puts both values of a card into one failure message.
    for (const auto& card : rowsOf(tables.card_attribute_sys))
        EXPECT_EQ(pair(card.physics_crit, card.hero_evade), pair(5, 1)) << card.id;
    for (const auto& row : rowsOf(tables.card_quality_sys))
        EXPECT_EQ(pair(row.hero_add_14, row.hero_add_16), pair(0, 0)) << row.id;
    for (const auto& row : rowsOf(tables.card_star_sys))
        EXPECT_EQ(pair(row.one_star_crit_grow, row.five_star_evade_grow), pair(0.f, 0.f));
    // Effects of type 12 may not occur at all, and those of type 10 only when their sub type isn't
    // 2.
    for (const auto& effect : rowsOf(tables.skill_effect))
        EXPECT_TRUE(effect.skill_effect_type != 12 && (effect.skill_sub_type != 2 || effect.skill_effect_type != 10)) << effect.id;
    for (const auto& piece : rowsOf(tables.equipbase_sys))
        for (const int kind : numbersIn(piece.equip_attribute, ";")) {
            EXPECT_TRUE(kind == 4 || kind == 5 || kind == 6 || kind == 8 || kind == 9) << piece.id;
            // Takes the second entry of the attribute. Both `at` and std::stof throw when there is
            // no such entry or it is no number, and GoogleTest reports that as a failure.
            EXPECT_GE(std::stof(rules::attributeOf(piece, kind).at(1)), 1) << piece.id << ": a level must show";
        }
}

TEST_F(References, EachLevelOfASkillTellsOfAGain) {
    // The number of rows serves as the highest level. This holds because CountedRowsHaveNoGaps
    // keeps that table free of gaps.
    const int highest = int(tables.skill_upgrade.ids().size());
    for (const auto& card : rowsOf(tables.card_attribute_sys)) {
        if (card.id >= 1500) continue;
        for (const int id : {card.hero_skill_id1, card.hero_skill_id3, card.hero_skill_id4, card.hero_skill_id5,
                             card.hero_skill_id6, card.hero_skill_id7}) {
            if (id == -1) continue;
            const auto skill = tables.skill_visual_effect.row(id);
            EXPECT_NE(skillEffects(id, 1), "") << id;
            // Levels of a skill count from the level that it demands. With 60 as the highest and
            // 40 demanded, levels 1 to 20 are each compared with the one after, so the last
            // comparison is 20 with 21.
            for (int level = 1; level + skill.level_demand <= highest; ++level)
                EXPECT_NE(skillEffects(id, level), skillEffects(id, level + 1))
                    << id << ' ' << skill.skill_name << ", level " << level;
        }
    }
}

// "2千" for 2500 would be a lie.
TEST_F(References, ShortAmountsTellTheTruth) {
    // Below 1000 any amount passes, from 1000 only whole thousands, and from 10000 only whole ten
    // thousands. So 2000 and 30000 pass, while 2500 leaves 500 and 12000 leaves 2000.
    const auto expectRound = [](int amount, int where) {
        EXPECT_EQ(amount % (amount < 1000 ? 1 : amount < 10000 ? 1000 : 10000), 0) << where << " gives " << amount;
    };
    for (const auto& day : rowsOf(tables.sign_data_sys)) expectRound(day.gold_reward, day.id);
    for (const auto& task : rowsOf(tables.task_sys)) expectRound(task.task_gold_reward, task.id);
    // A goal's rewards are pairs, and the second number of each is the amount, whatever the thing
    // is.
    for (const auto& goal : rowsOf(tables.activity_data_sys))
        for (const auto& one : StrSplit::split(goal.activity_reward, ";"))
            if (one != "-1") expectRound(numbersIn(one).at(1), goal.id);
}

TEST_F(References, ShopsAndRewards) {
    // One counter for each market_type from 0 to 3; a further type needs a larger array. They
    // start at zero, so a type without offers fails below too.
    int offers[4] = {};
    for (const auto& row : rowsOf(tables.market_database_sys)) {
        expectThing(row.item_id, "offer " + std::to_string(row.id));
        ++offers[row.market_type];
    }
    for (const int one : offers) EXPECT_GE(one, 12) << "nine are shown: a paid refresh should bring others";
    for (const int draw : {600001, 600004, 600005, 600006}) {
        expectRow(tables.lottery_base, draw, "the tavern", "draw");
        // The fixed reward of these four draws has to be an item; a piece of equipment would not
        // pass, unlike in expectThing.
        EXPECT_TRUE(tables.item_base_sys.has(tables.lottery_base.row(draw).fix_reward_id)) << draw;
    }
    for (const auto& row : rowsOf(tables.lottery_data_sys)) {
        expectThing(row.lottery_item_id, "draw " + std::to_string(row.id));
        expectRow(tables.lottery_base, row.lottery_type, "draw " + std::to_string(row.id), "kind");
    }
    for (const auto& row : rowsOf(tables.activity_data_sys)) {
        expectRewards(row.activity_reward, "goal " + std::to_string(row.id));
        expectRow(tables.activity_manage_sys, row.activity_type, "goal " + std::to_string(row.id), "activity");
    }
    for (const auto& row : rowsOf(tables.sign_data_sys)) {
        const bool item = row.item_reward_id > 0;
        // The three conditions add up as 0 or 1 each, so a sum of 1 means that a day gives exactly
        // one of item, gold and diamonds.
        EXPECT_EQ(item + (row.gold_reward > 0) + (row.diamond_reward > 0), 1) << "day " << row.id;
        if (item) expectThing(row.item_reward_id, "day " + std::to_string(row.id));
        // The count must agree with the kind of reward: above zero on a day with an item, and not
        // on other days.
        EXPECT_EQ(item, row.item_num > 0) << "day " << row.id;
    }
    for (const auto& row : rowsOf(tables.task_integral_reward_data)) expectRewards(row.integral_reward_items,
        "chest " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.pvp_rank_sys)) expectRewards(row.item_reward,
        "arena " + std::to_string(row.id));
    // These are plain ids without counts, so expectRewards would not fit.
    for (const auto& row : rowsOf(tables.harm_rank_date))
        for (const int id : numbersIn(row.item_id)) expectThing(id, "world boss " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.gifts_data)) expectRewards(row.reward, "code " + row.name);
    for (const auto& row : rowsOf(tables.player_initial_data)) {
        for (const int hero : numbersIn(row.hero_id)) expectRow(tables.card_attribute_sys, hero, "the start", "hero");
        expectRewards(row.bag_item_data, "the start"), expectRewards(row.bag_equip_data, "the start");
    }
}

TEST_F(References, TasksAndGuide) {
    std::set<std::string> screens;  // that open by name, or by the name of their button in the city
    // Matches a name that comes first in a braced entry, such as {"Button_x", and is followed by a
    // comma. Only the two source files that hold the lists of names count, since other code may
    // have entries of the same form.
    for (const auto& [name, file] : mentions(R"re(\{"(U[Ii]\w+|Button_\w+)",)re"))
        if (file.ends_with("ScreenNames.cpp") || file.ends_with("CityButtons.cpp")) screens.insert(name);
    std::map<int, int> most;  // that anybody can have
    // Each row overwrites the one before, so the last one stays: with ids from 8500 to 8560 the
    // highest level is 60.
    for (const auto& row : rowsOf(tables.city_exp)) most[rules::CityLevel] = row.id - 8500;
    // Adds one for each card below 1500, as the comparison counts as 0 or 1.
    for (const auto& card : rowsOf(tables.card_attribute_sys)) most[rules::HeroGained] += card.id < 1500;
    // Three stars can be had in each stage of type 1 and none in the others.
    for (const auto& stage : rowsOf(tables.checkpoints_sys)) most[rules::StageStars] += stage.checkpoint_type == 1 ? 3 : 0;
    for (const auto& task : rowsOf(tables.task_sys)) {
        const std::string where = "task " + std::to_string(task.id);
        // Kinds of task that have no entry in `most` are not held to a limit.
        if (const auto found = most.find(task.task_complete_type); found != most.end()) {
            EXPECT_LE(task.task_complete_condition_num, found->second) << where << " can't be reached";
        }
        expectRewards(task.task_item_reward, where), expectRewards(task.task_equip_reward, where);
        // For type 25 the condition is the id of a stage.
        if (task.task_complete_type == 25) expectRow(tables.checkpoints_sys, task.task_complete_condition, where,
            "stage");
        if (task.task_postpose_id != "-1")
            for (const int next : numbersIn(task.task_postpose_id)) {
                expectRow(tables.task_sys, next, where, "next task");
                // As each link leads to a higher id, a chain of tasks can't run in a circle
                // either.
                EXPECT_GT(next, task.id) << "the server goes through them in this order";
            }
        if (task.task_skip == "-1") continue;
        // The screen's name stands before the first comma; whatever follows is not checked.
        EXPECT_TRUE(screens.contains(StrSplit::split(task.task_skip, ",")[0])) << where << " leads to " << task.task_skip;
    }
    // Of the guide's steps, these two hold the id of a task in guide_trigger_data.
    for (const int step : {8773, 8844}) expectRow(tables.task_sys, tables.pupilguide_data.row(step).guide_trigger_data,
        "the guide", "task");
    // A story names its first and last line, and each number from one to the other, both included,
    // must have a row.
    for (const auto& story : rowsOf(tables.synopsis_allocation))
        for (int line = story.dialogue_start_id; line <= story.dialogue_end_id; ++line)
            expectRow(tables.synopsis_data, line, "story " + std::to_string(story.id), "line");
}

TEST_F(References, TextsThatTheCodeSays) {
    // The pattern covers 10000 to 10499 and 80000 to 80039. The word boundaries keep it from
    // finding such digits inside a longer number like 1000000. 10000 and 10001 are then left out
    // by the condition below.
    for (const auto& [number, file] : mentions(R"re(\b(10[0-4]\d\d|800[0-3]\d)\b)re"))  // texts have these numbers to themselves
        if (const int text = std::stoi(number); text > 10001) {
            EXPECT_TRUE(tables.language.has(text)) << file << " says text " << number;
        }
}

}  // namespace
