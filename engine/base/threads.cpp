/*
 * Runs a piece of work on a detached thread of its own and hands whatever it throws to fault()
 * with the worker's name, since an exception leaving a thread's function would end the program.
 */
#include "engine/threads.h"

#include "engine/base/due.h"
#include "engine/words.h"

#include <pthread.h>
#include <thread>

namespace engine {

void startWorker(const std::string& name, std::function<void()> work) {
    std::thread([name, work = std::move(work), due = inside::Due()] {
        pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());  // longer ones are refused
        try {
            work();
        } catch (const std::exception& thrown) {
            fault("worker %s: %s", name, thrown.what());
        } catch (...) {
            fault("worker %s threw something unknown", name);
        }
    }).detach();
}

}  // namespace engine
