#include "app/TimeUtil.h"

#include "engine/clock.h"
#include "engine/words.h"

#include <algorithm>
#include <limits>

using engine::formatted;

static int s_interval = 0;

std::string TimeUtil::secendToString_M_S(int seconds) { return formatted("%d:%02d", seconds / 60 % 60, seconds % 60); }
std::string TimeUtil::secendToString_H_M_S(int seconds) {
    return formatted("%02d:%02d:%02d", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}
std::string TimeUtil::secendToString_H_M(int seconds) { return formatted("%02d:%02d", seconds / 3600, seconds % 3600 / 60); }

int64_t TimeUtil::getCurrentTime() { return engine::Clock::milliseconds(); }
void TimeUtil::setServerTime(long seconds) { s_interval = int(seconds - engine::Clock::seconds()); }
int TimeUtil::getServerLocalTimeInterval() { return s_interval; }
int64_t TimeUtil::getServerSeconds() { return engine::Clock::seconds() + s_interval; }
int TimeUtil::secondsUntil(int serverTime) {
    constexpr int64_t most = std::numeric_limits<int>::max();
    return int(std::clamp(serverTime - getServerSeconds(), -most, most));
}
