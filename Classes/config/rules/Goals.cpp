/*
 * Judges how far a player has come with tasks and activities, by setting the goal from the tables
 * against what PlayerFacts answers. judgeTask takes the count so far and hands back the new one in
 * a Judgement; nothing is stored here. For most kinds of activities isReached compares progressOf
 * with the target.
 */
#include "config/rules/Goals.h"

#include "config/StrSplit.h"

#include <algorithm>

namespace rules {

namespace {

bool isOpen(const tab_task_sysDataStruct& task, const engine::Date& now) {  // from the start's minute to the end's hour
    // Times are written as hour * 100 + minute. A start of 1130 and an end of 1400 mean open from
    // 11:30 to 14:59, since 1400 / 100 leaves only the hour.
    return now.hour * 100 + now.minute >= task.start_condition && now.hour <= task.task_complete_condition_num / 100;
}

}  // namespace

std::vector<Pair> rewardsOf(const tab_task_sysDataStruct& task) {
    std::vector<Pair> rewards;
    // "101,5;102" gives the single reward {101, 5}: a piece without exactly two numbers is passed
    // over.
    for (const std::string* text : {&task.task_item_reward, &task.task_equip_reward})
        for (const std::string& piece : StrSplit::split(*text, ";"))
            if (const auto numbers = numbersOf(piece); numbers.size() == 2) rewards.push_back({numbers[0], numbers[1]});
    return rewards;
}

Judgement judgeTask(const tab_task_sysDataStruct& task, int count, const PlayerFacts& player, const engine::Date& now) {
    const int target = task.task_complete_condition_num, condition = task.task_complete_condition;
    const auto reached = [&](int counted) { return Judgement{counted, counted, counted >= target}; };
    // With a target of 5, a count of 5 stays although the recount finds 3, while a count of 4
    // falls to 3.
    const auto kept = [&](int recounted) { return reached(count >= target ? count : recounted); };  // what was reached stays

    switch (task.task_complete_type) {
    case Arena:  // fights, or the best place
        if (condition == 6) return reached(count);
        if (condition == 8) {
            const int place = player.bestArenaPlace();
            // A smaller place is better. With a target of 100, place 250 answers {250, 0, false}
            // and place 40 answers {100, 100, true}.
            if (place == 0 || place > target) return {place, 0, false};  // a place further back is no progress
            return {target, target, true};
        }
        return {count, count, false};
    case VipLevel: return {count, -1, player.vipLevel() >= target};
    case MonthCard: return {count, -1, true};
    case HeroGained: return reached(player.heroes());
    case CityLevel: return reached(player.level());
    // The last value clears `lasts`: the task is finished only while its hours run.
    case TimeOfDay: return {count, -1, isOpen(task, now), false};
    case SpecialStage: return {count, -1, player.stars(condition) >= 1, false};
    case HeroStar: return kept(player.heroesAtStar(condition));
    case HeroQuality: return kept(player.heroesAtQuality(condition));
    case StageStars: return kept(player.campaignStars());
    case LineupPower: return reached(player.teamPower());
    // Capped at the target, so nine pieces for a target of six count and show as six.
    case EquipmentQuality: return reached(std::min(target, player.piecesAtQuality(condition)));
    case Friends: return {count, player.friends(), player.friends() >= target};
    default: return reached(count);  // counted as it happens
    }
}

bool hasGoal(int kind) { return kind > 1 && kind <= lastActivityKind && kind != marketHalfKind && kind != tavernHalfKind; }

int progressOf(int kind, const PlayerFacts& player) {
    switch (kind) {
    case 2: return player.largestRecharge();
    case 3: return player.level();
    case 4: return player.throneHonour();
    case 5: return player.loginDays();
    case 6: return player.diamondsSpent();
    case 7: return player.recharged();
    case 9: return player.loginDaysInARow();
    case 10: return player.arenaPlace();
    case 12: case 14: return player.rechargedToday();
    default: return 0;  // nothing counts for 11
    }
}

bool isReached(int kind, int target, const PlayerFacts& player) {
    const int progress = progressOf(kind, player);
    switch (kind) {
    case 10: return false;
    // progressOf answers 0 for kind 11, so every target from 0 up is reached.
    case 11: return progress <= target;
    // One recharge today is enough, whatever the target says.
    case 14: return progress > 0;
    default: return hasGoal(kind) && progress >= target;
    }
}

}  // namespace rules
