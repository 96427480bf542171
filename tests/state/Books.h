/*
 * Turns the player's data into lines of plain text that can be compared as a whole. ownBooks walks
 * through the account and the task list, names each kind of thing by its first word, and lets line
 * put the values behind it; text then joins the lines. The account and the tables must be loaded
 * first, since stages are looked up in the tables while the lines are made. Things without
 * content, such as boxes in state 0, get no line.
 */
#pragma once

#include "config/rules/Stages.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"

#include <set>
#include <sstream>

// One line for each thing, so that a difference shows where it is.
struct Books {
    template <class... Values> void line(const char* what, const Values&... values) {
        std::ostringstream one;
        one << what;
        ((one << ' ' << values), ...);
        lines.insert(one.str());
    }
    std::string text() const {
        std::string all;
        for (const std::string& one : lines) all += one + '\n';
        return all;
    }
    // Sorted, so that the order in which things were found does not matter, and a multiset, so
    // that the same line twice is still two.
    std::multiset<std::string> lines;
};

// What the player has, as the game knows it.
inline Books ownBooks() {
    Books books;
    const AccountDataManger& me = account();
    books.line("role", me.m_level, me.m_exp, me.m_energy);
    books.line("money", me.m_gold, me.m_diamond, me.m_honor);
    books.line("power", OwnFacts().teamPower());
    books.line("tower", me.m_tower.m_curLevel, me.m_tower.m_reset);
    for (const auto& [id, box] : me.m_towerBoxes)
        if (box.m_state != 0) books.line("box", id);
    books.line("bought", me.m_alchemyCount, me.m_buyEnergyCount, me.m_arenaBuyCount, me.m_worldBoss.m_buyCount, me.m_throneRefresh);
    books.line("tries", me.m_arenaCount, me.m_worldBoss.m_times, me.m_throneCount);
    books.line("signed", me.m_signedDays, me.m_signState);
    for (const TaskItem_ST& task : me.m_taskItemList) books.line("task", task.m_taskId);
    for (const int chest : TaskManage::shareTaskManage()->m_livenessRewardList) books.line("chest", chest);
    for (const AchievementData_ST& goal : me.m_achievements) books.line("goal", goal.m_goalId);
    for (const int id : me.m_ownedHeroIds) {
        const AccountHero_ST& hero = me.m_heroes.at(id);
        const int* skill = hero.m_skillLevel;
        books.line("hero", id, hero.m_level, hero.m_exp, hero.m_star, hero.m_quality, skill[0], skill[2], skill[3], skill[4], skill[5], skill[6]);
        for (const int worn : hero.m_equip)
            if (worn) books.line("wears", id, worn);
    }
    for (const int id : me.m_ownedItemIds) {
        const AccountStageProp_ST& item = me.m_items.at(id);
        if (item.m_kind == rules::Equipment) books.line("piece", id, item.m_configId, item.m_level, item.m_holderId);
        else if (item.m_kind != rules::NoKind) books.line("item", item.m_configId, item.m_count);
    }
    for (const auto& [id, stage] : me.m_copyData) {
        // Tries of some stages are counted at another stage: those of 406803, for one, go to
        // 406801. Only a stage that countedOn maps to itself shows its number, the others show 0.
        const bool counts = rules::countedOn(id, tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type) == id;
        const int tries = counts ? stage.m_count : 0;  // nobody looks at them elsewhere
        if (stage.m_stars || tries) books.line("stage", id, stage.m_stars, tries, stage.m_reset);
    }
    return books;
}
