/*
 * Gives the engine its log, clock, dates and chance, each of which a hook in the one Outside can
 * replace. Where a hook isn't set, the system answers.
 */
#include "engine/outside.h"

#include "engine/clock.h"
#include "engine/words.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <mutex>
#include <random>

namespace engine {

Outside& outside() {
    static Outside& one = *new Outside;
    return one;
}

void inside::writeLog(const std::string& line) {
    static std::mutex& one = *new std::mutex;
    // Lines from several threads come one by one. onLog runs under this lock, so it must not write
    // to the log itself.
    const std::lock_guard lock(one);
    if (outside().onLog) outside().onLog(line);
    else std::fprintf(stderr, "%s\n", line.c_str());
}
void inside::report(const std::string& what) {
    writeLog(what);
    // Called after the lock is released, so onFault may log.
    if (outside().onFault) outside().onFault(what);
}

int64_t Clock::milliseconds() {
    if (outside().milliseconds) return outside().milliseconds();
    using namespace std::chrono;
    return duration_cast<std::chrono::milliseconds>(system_clock::now().time_since_epoch()).count();
}
int64_t Clock::seconds() { return milliseconds() / 1000; }

static Date dateOf(const std::tm& at) {
    // The system counts years from 1900 and months from 0.
    return {at.tm_year + 1900, at.tm_mon + 1, at.tm_mday, at.tm_hour, at.tm_min, at.tm_sec, at.tm_wday, at.tm_yday};
}
Date Clock::utc(int64_t seconds) {
    const std::time_t time = seconds;
    std::tm at{};
    gmtime_r(&time, &at);
    return dateOf(at);
}
Date Clock::local(int64_t seconds) {
    // With an offset of 7200, second 0 is shown as two o'clock, whatever the zone of the machine.
    if (const auto ahead = outside().secondsFromUtc) return utc(seconds + *ahead);
    const std::time_t time = seconds;
    std::tm at{};
    localtime_r(&time, &at);
    return dateOf(at);
}

uint32_t randomNumber() {
    if (outside().random) return outside().random();
    // Seeded once, at the first call.
    static std::mt19937& dice = *new std::mt19937(std::random_device()());
    return uint32_t(dice());
}

}  // namespace engine
