/*
 * Spreads numbered jobs over the calling thread and helpers that stay for later calls. One run at
 * a time: the state is shared.
 */
#include "engine/paint/crew.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine {

namespace {

struct State {
    std::mutex mutex;
    std::condition_variable wake, done;
    const std::function<void(int)>* job = nullptr;
    std::atomic<int> next{0};
    int jobs = 0, helpers = 0, idle = 0, round = 0;

    void work() {
        // The atomic counter gives each number to one thread.
        for (int i; (i = next++) < jobs;) (*job)(i);
    }
    void help(int seen) {
        for (;;) {
            {
                std::unique_lock lock(mutex);
                // Counting rounds, a helper joins each once, however late it wakes.
                wake.wait(lock, [&] { return round != seen; });
                seen = round;
            }
            work();
            const std::lock_guard lock(mutex);
            if (++idle == helpers) done.notify_one();
        }
    }
};

}  // namespace

void Crew::run(int threads, int jobs, const std::function<void(int)>& job) {
    static State& state = *new State;  // its threads sleep until the program has ended
    // Started with the present round, a new helper waits for the next.
    for (; state.helpers < threads - 1; ++state.helpers) std::thread(&State::help, &state, state.round).detach();
    {
        const std::lock_guard lock(state.mutex);
        state.job = &job;
        state.jobs = jobs;
        state.next = 0;
        state.idle = 0;
        ++state.round;
    }
    state.wake.notify_all();
    state.work();
    std::unique_lock lock(state.mutex);
    // Helpers without a job are awaited too, as they still read job and next, which the next run
    // resets.
    state.done.wait(lock, [&] { return state.idle == state.helpers; });
}

}  // namespace engine
