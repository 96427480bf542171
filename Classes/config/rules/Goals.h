#pragma once

#include "config/LocalDataManger.h"
#include "engine/clock.h"

// What finishes a task and what an activity asks for. Game and server judge alike, each over its own picture of the player.
namespace rules {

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
    virtual int triesToday(int stage) const = 0;
    virtual int campaignStars() const = 0;               // of all stages of types 1 and 2
    virtual int arenaTries() const = 0;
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

struct Judgement {
    int count = 0;          // the progress afterwards
    int shown = -1;         // what the title tells of it; -1: nothing
    bool finished = false;
    bool lasts = true;      // once finished, always finished
};
constexpr int lastTaskKind = 33, unlistedTaskKind = 24;
// Heroes that came far, and stars: an action only asks to look again. Adding it would finish the task too early.
constexpr bool isCountedAnew(int taskKind) { return taskKind >= 26 && taskKind <= 28; }
// `count`: what was counted so far.
Judgement judgeTask(const tab_task_sysDataStruct& task, int count, const PlayerFacts& player, const engine::Date& now);

// Activities of kinds 0, 1, 8 and 13 only say something; they have no goal to reach.
constexpr int lastActivityKind = 14, marketHalfKind = 8, tavernHalfKind = 13;
bool hasGoal(int activityKind);
int progressOf(int activityKind, const PlayerFacts& player);  // what its goals look at
bool isReached(int activityKind, int target, const PlayerFacts& player);

}  // namespace rules
