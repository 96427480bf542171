#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>

namespace engine {

// Work that a helper thread does ahead. Whoever needs it sooner does it, or waits for the helper that has begun.
class Ahead {
public:
    explicit Ahead(std::function<void()> work) : m_work(std::move(work)) {}
    bool done() const { return m_done; }
    void finish();

    static void begin(std::weak_ptr<Ahead> work);  // in the order of asking; what is gone by then is passed over

private:
    std::function<void()> m_work;
    std::once_flag m_once;
    std::atomic<bool> m_done{false};
};

}  // namespace engine
