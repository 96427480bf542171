/*
 * Lets a few helper threads take work from a queue, while finish() lets whoever needs it sooner do
 * it at once.
 */
#include "engine/paint/ahead.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <thread>
#include <utility>

namespace engine {

namespace {

struct Queue {
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::weak_ptr<Ahead>> waiting;

    Queue() {
        // 8 cores give 3 helpers; an unknown number, reported as 0, gives 1.
        for (unsigned i = std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1; i > 0; --i)
            std::thread(&Queue::help, this).detach();  // they sleep until the program has ended
    }
    void help() {
        for (;;) {
            std::unique_lock lock(mutex);
            wake.wait(lock, [this] { return !waiting.empty(); });
            const auto next = waiting.front().lock();
            waiting.pop_front();
            // Unlocked first, so that long work holds up neither begin() nor the other helpers.
            lock.unlock();
            if (next) next->finish();
        }
    }
};

}  // namespace

void Ahead::finish() {
    // A second caller waits here until the first is through.
    std::call_once(m_once, [this] {
        std::exchange(m_work, nullptr)();
        m_done = true;
    });
}

void Ahead::begin(std::weak_ptr<Ahead> work) {
    static Queue& queue = *new Queue;
    const std::lock_guard lock(queue.mutex);
    queue.waiting.push_back(std::move(work));
    queue.wake.notify_one();
}

}  // namespace engine
