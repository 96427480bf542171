#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace engine {

// Where the engine touches the world around the program. The host sets the folders; tests and the local server put a
// clock, dice or ears of their own in place.
struct Outside {
    std::string packageFolder = ".", writableFolder = ".";
    std::function<int64_t()> milliseconds{};                // since 1970; empty: the machine's clock
    std::optional<int64_t> secondsFromUtc{};                // empty: the machine's time zone
    std::function<uint32_t()> random{};                     // empty: seeded by the device
    std::function<void(const std::string& line)> onLog{};   // empty: standard error
    std::function<void(const std::string& what)> onFault{}; // after the log line. Both from any thread
};
Outside& outside();

}  // namespace engine
