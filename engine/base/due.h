#pragma once

#include <atomic>

namespace engine::inside {

// Held while the world outside owes the game an answer: a request, an opening socket, a worker. It is let go when the
// answer waits for the next frame.
struct Due {
    Due() { ++count; }
    Due(const Due&) : Due() {}
    Due& operator=(const Due&) = default;
    ~Due() { --count; }
    static inline std::atomic<int> count = 0;
};

}  // namespace engine::inside
