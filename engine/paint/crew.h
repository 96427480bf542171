#pragma once

#include <functional>

namespace engine {

// Threads that sleep between frames. run() hands out the numbers 0 to jobs - 1 and returns when all are done.
struct Crew {
    static void run(int threads, int jobs, const std::function<void(int)>& job);
};

}  // namespace engine
