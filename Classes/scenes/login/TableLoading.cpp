/*
 * Reads the tables on a worker and adds the queued sheets on the main thread, counting finished
 * steps against expected ones for whoever shows the progress.
 */
#include "scenes/login/TableLoading.h"

#include "config/LocalDataManger.h"
#include "engine/pictures.h"
#include "engine/threads.h"

#include <atomic>
#include <utility>
#include <vector>

static int loadStepTotal = 0;              // steps expected; both only grow
static std::atomic<int> loadStepCount = 0;  // and done
static std::vector<std::string> queuedSheets;

void TableLoading::addRes(const std::string& sheet) { queuedSheets.push_back("plist/" + sheet + ".plist"); }

void TableLoading::start() {
    if (!isDone()) return;
    const auto sheets = std::exchange(queuedSheets, {});
    // Raised before the worker starts, so isDone() is false from here on. Three sheets make 4
    // steps, and the tables alone then count for 25 percent.
    loadStepTotal += 1 + int(sheets.size());
    LocalDataManger* const tables = LocalDataManger::sharedLocalDataManger();
    engine::startWorker("Resource Load", [tables, sheets] {
        tables->readAll();
        ++loadStepCount;
        for (const std::string& sheet : sheets)
            engine::onMainThread([sheet] {
                engine::Pictures::addSheet(sheet);
                ++loadStepCount;
            });
    });
}
bool TableLoading::isDone() { return loadStepCount >= loadStepTotal; }
// Before the first start the total is 0 and must not be divided by.
int TableLoading::percent() { return loadStepTotal ? int(double(loadStepCount) * 100 / loadStepTotal) : 0; }
