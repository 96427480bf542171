/*
 * Formats spans of seconds and keeps the server's time as an offset to this machine's clock.
 * setServerTime stores the offset, and server times are then the current clock plus that offset,
 * so they run on between calls. Until the first call the offset is 0 and both clocks count as
 * equal.
 */
#include "app/TimeUtil.h"

#include "engine/clock.h"
#include "engine/words.h"

#include <algorithm>
#include <limits>

using engine::formatted;

static int s_interval = 0;

// 3725 seconds give 2:05, since 62 minutes leave 2 once the hour is taken off.
std::string TimeUtil::secendToString_M_S(int seconds) { return formatted("%d:%02d", seconds / 60 % 60, seconds % 60); }
std::string TimeUtil::secendToString_H_M_S(int seconds) {
    return formatted("%02d:%02d:%02d", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}
std::string TimeUtil::secendToString_H_M(int seconds) { return formatted("%02d:%02d", seconds / 3600, seconds % 3600 / 60); }

int64_t TimeUtil::getCurrentTime() { return engine::Clock::milliseconds(); }

void TimeUtil::logDate(const std::string& clock, const engine::Date& date) {
    const std::pair<const char*, int> fields[] = {{"year", date.year}, {"mon", date.month}, {"yday", date.yearday}, {"mday", date.day},
                                                  {"wday", date.weekday}, {"hour", date.hour}, {"min", date.minute}, {"sec", date.second}};
    for (const auto& [name, value] : fields) engine::log("%s%s = %d", clock, name, value);
}
void TimeUtil::setServerTime(long seconds) {
    const int64_t now = engine::Clock::seconds();
    s_interval = int(seconds - now);
    logDate("", engine::Clock::local(now));
}
int TimeUtil::getServerLocalTimeInterval() { return s_interval; }
int64_t TimeUtil::getServerSeconds() { return engine::Clock::seconds() + s_interval; }
int TimeUtil::secondsUntil(int serverTime) {
    // The difference is taken in 64 bits and limited before the cast, so a far-off time cannot
    // overflow int.
    constexpr int64_t most = std::numeric_limits<int>::max();
    return int(std::clamp(serverTime - getServerSeconds(), -most, most));
}
