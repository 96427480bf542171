/*
 * Judges the goals of the open activities against the player's own facts. initActive groups the
 * goals by activity, getTypeActive turns one group into rows with their reached and claimed marks,
 * and the finish questions search those rows. The open activities and the claims are read from the
 * account on each call, so only the grouping is kept here.
 */
#include "state/ActiveManage.h"

#include "config/rules/Items.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"

#include <algorithm>

ActiveManage* ActiveManage::shareActiveManage() {
    static ActiveManage one;
    return &one;
}

void ActiveManage::initActive() {
    m_goalsOfActivity.clear();
    // In this table activity_type holds the activity's id; in the table kindOf reads, the column
    // of that name holds its kind.
    for (const int goal : tables().activity_data_sys.ids())
        m_goalsOfActivity[tables().getConfigtab_activity_data_sysDataST(goal).activity_type].push_back(goal);
}

// The kind indexes the names directly, so it has to lie within 0 to 14.
static void logProgress(int kind) {
    constexpr const char* names[] = {"", "", "payOnceDiamond", "userlevel", "throneCurId", "loginCount", "castCount", "payToatalMoney",
                                     "", "continiuLoginCount", "rank", "castCoin", "dayrecharge", "", "dayrecharge"};
    log("[get_activity_data_%d] %s:%d", kind, names[kind], rules::progressOf(kind, OwnFacts()));
}

static int kindOf(int activityId) { return tables().getConfigtab_activity_manage_sysDataST(activityId).activity_type; }

std::vector<UIActiveDataST> ActiveManage::getTypeActive(int activityId) {
    std::vector<UIActiveDataST> rows;
    const int kind = kindOf(activityId);
    if (kind < 0 || kind > rules::lastActivityKind) return rows;
    for (const int id : m_goalsOfActivity[activityId]) {
        const auto goal = tables().getConfigtab_activity_data_sysDataST(id);
        if (goal.activity_type != activityId) continue;
        UIActiveDataST row;
        row.m_text = goal.activity_data;
        // Rows of a kind without goals carry only their text. They stay unreached, so isTypeFinish
        // never counts them.
        if (rules::hasGoal(kind)) {
            row.m_goalId = goal.id;
            const AchievementData_ST* claimed = account().getAchievementID(goal.id);
            // No record and a record with time 0 both mean unclaimed.
            row.m_claimed = claimed && claimed->m_time > 0;
            logProgress(kind);
            row.m_reached = rules::isReached(kind, goal.activity_complete_data, OwnFacts());
            for (const auto& [item, count] : rules::pairsOf(goal.activity_reward)) row.m_rewards.push_back({item, count});
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

bool ActiveManage::isTypeFinish(int activityId) {
    return std::ranges::any_of(getTypeActive(activityId), [](const UIActiveDataST& row) { return row.m_reached && !row.m_claimed; });
}
bool ActiveManage::isFinish() {
    return std::ranges::any_of(getAllType(), [this](int activity) { return isTypeFinish(activity); });
}
std::vector<int> ActiveManage::getAllType() const { return account().m_openActivities; }

static bool isOpen(int kind) {
    // Compares kinds, not ids, so several activities may share one kind.
    return std::ranges::any_of(account().m_openActivities, [&](int activity) { return kindOf(activity) == kind; });
}
bool ActiveManage::IsHaveMarketHalf() const { return isOpen(rules::marketHalfKind); }
bool ActiveManage::IsHaveTavernHalf() const { return isOpen(rules::tavernHalfKind); }
