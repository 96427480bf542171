#pragma once

#include "engine/clock.h"

#include <cstdint>
#include <string>

struct TimeUtil {
    static std::string secendToString_M_S(int seconds);    // 2:05; whole hours are dropped
    static std::string secendToString_H_M_S(int seconds);  // 01:02:05
    static std::string secendToString_H_M(int seconds);    // 01:02

    static int64_t getCurrentTime();                       // milliseconds since 1970
    static void setServerTime(long seconds);
    static int getServerLocalTimeInterval();               // the server's clock minus ours, in seconds
    static int64_t getServerSeconds();                     // since 1970, by the server's clock
    static int secondsUntil(int serverTime);               // below 0: it is over
    static void logDate(const std::string& clock, const engine::Date& date);

    // --- nothing calls these (spare/UncalledMethods.cpp)
    static std::string getlocalTime();                     // to the log; answers ""
    static int64_t getServerTime();                        // of this machine's clock, since 1970; the date goes to the log
};
