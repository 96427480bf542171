#include "config/LocalDataManger.h"

LocalDataManger* LocalDataManger::s_instance = nullptr;

LocalDataManger* LocalDataManger::sharedLocalDataManger() {
    if (s_instance) return s_instance;
    static engine::Hold<LocalDataManger>& held = *new engine::Hold<LocalDataManger>;  // outlives every static
    held = engine::make<LocalDataManger>();
    s_instance = held;
    if (!s_instance->init()) destroyInstance();
    return s_instance;
}

void LocalDataManger::destroyInstance() { s_instance = nullptr; }
bool LocalDataManger::init() { return true; }
