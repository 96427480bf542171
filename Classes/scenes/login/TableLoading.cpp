#include "scenes/login/TableLoading.h"

#include "config/LocalDataManger.h"
#include "engine/threads.h"

#include <atomic>

static int loadStepTotal = 0;              // steps expected; both only grow
static std::atomic<int> loadStepCount = 0;  // and done

void TableLoading::start() {
    if (!isDone()) return;
    ++loadStepTotal;
    LocalDataManger* const tables = LocalDataManger::sharedLocalDataManger();
    engine::startWorker("Resource Load", [tables] {
        tables->readAll();
        ++loadStepCount;
    });
}
bool TableLoading::isDone() { return loadStepCount >= loadStepTotal; }
int TableLoading::percent() { return loadStepTotal ? int(double(loadStepCount) * 100 / loadStepTotal) : 0; }
