/*
 * Tells whether an activity is open, by weekday for the two half-price kinds (Saturday for the
 * market, Sunday for the tavern) and by the table's own flag for the others; isOpen asks this for
 * the present and for the time kept in activities_told, and isKindOpen looks for one such activity
 * of a kind.
 */
#include "server/Activities.h"

#include <algorithm>

namespace server {

static bool isOpenAt(int64_t time, const tab_activity_manage_sysDataStruct& activity) {
    constexpr int sunday = 0, saturday = 6;
    switch (activity.activity_type) {
    case rules::marketHalfKind: return engine::Clock::local(time).weekday == saturday;
    case rules::tavernHalfKind: return engine::Clock::local(time).weekday == sunday;
    default: return activity.is_open;
    }
}

bool isOpen(const Account& me, const tab_activity_manage_sysDataStruct& activity) {
    return isOpenAt(Turn::now(), activity) || isOpenAt(me.activities_told(), activity);
}

bool isKindOpen(const Account& me, int kind) {
    return std::ranges::any_of(tables().activity_manage_sys.ids(), [&](int id) {
        const auto activity = tables().getConfigtab_activity_manage_sysDataST(id);
        return activity.activity_type == kind && isOpen(me, activity);
    });
}

}  // namespace server
