#pragma once

#include "config/rules/Items.h"
#include "engine/clock.h"

// What finishes a task and what an activity asks for. Game and server judge alike, each over its own picture of the player.
namespace rules {

// The kinds of tasks, by what they count or ask for. Some numbers are not in use. What is counted as it happens is counted twice:
// by Holdings::count in server/commands/, and by count() in state/Replies.cpp.
enum TaskKind : int {
    StageWon = 1, BossFought = 5, TowerWon, Arena, EquipmentStrengthened, SkillRaised, VipLevel, MonthCard, HeroGained, CityLevel,
    GoldMade, GoldStage = 17, ExperienceStage, MaterialStage = 22, TimeOfDay, SpecialStage = 25, HeroStar, HeroQuality, StageStars,
    PrisonerTaken, LineupPower, EquipmentQuality, ThroneFought, Friends = 33
};
constexpr int lastTaskKind = Friends, unlistedTaskKind = 24;
// What a fight on a stage counts for, or its sweep.
constexpr TaskKind taskOfFight(int stageType) {
    switch (stageType) {
    case 1: return StageWon;
    case 6: return GoldStage;
    case 10: return TowerWon;
    case 11: return ExperienceStage;
    case 12: return MaterialStage;
    case 13: return ThroneFought;
    default: return BossFought;
    }
}

class PlayerFacts {
public:
    virtual int level() const = 0;
    virtual int vipLevel() const = 0;
    virtual int heroes() const = 0;
    virtual int heroesAtStar(int star) const = 0;        // or above
    virtual int heroesAtQuality(int quality) const = 0;
    virtual int piecesAtQuality(int quality) const = 0;  // of equipment
    virtual int teamPower() const = 0;
    virtual int friends() const = 0;
    virtual int stars(int stage) const = 0;
    virtual int campaignStars() const = 0;               // of all stages of types 1 and 2
    virtual int bestArenaPlace() const = 0;              // 0: none
    virtual int arenaPlace() const = 0;

    // Of activities.
    virtual int throneHonour() const = 0;
    virtual int loginDays() const = 0;
    virtual int loginDaysInARow() const = 0;
    virtual int diamondsSpent() const = 0;
    virtual int recharged() const = 0;                   // in diamonds: ten for each unit of money
    virtual int largestRecharge() const = 0;
    virtual int rechargedToday() const = 0;

protected:
    ~PlayerFacts() = default;
};

std::vector<Pair> rewardsOf(const tab_task_sysDataStruct& task);  // items, then equipment

struct Judgement {
    int count = 0;          // the progress afterwards
    int shown = -1;         // what the title tells of it; -1: nothing
    bool finished = false;
    bool lasts = true;      // once finished, always finished
};
// Heroes that came far, and stars: an action only asks to look again. Adding it would finish the task too early.
constexpr bool isCountedAnew(int taskKind) { return taskKind >= HeroStar && taskKind <= StageStars; }
// `count`: what was counted so far.
Judgement judgeTask(const tab_task_sysDataStruct& task, int count, const PlayerFacts& player, const engine::Date& now);

// Activities of kinds 0, 1, 8 and 13 only say something; they have no goal to reach.
constexpr int lastActivityKind = 14, marketHalfKind = 8, tavernHalfKind = 13;
bool hasGoal(int activityKind);
int progressOf(int activityKind, const PlayerFacts& player);  // what its goals look at
bool isReached(int activityKind, int target, const PlayerFacts& player);

}  // namespace rules
