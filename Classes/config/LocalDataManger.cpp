/*
 * Keeps one shared object with all the tables and generates a reader and a look-up for each from
 * ALL_TABLES. The object starts empty at the first sharedLocalDataManger(); rows come with
 * readAll() or a single reader, and until then a look-up answers a row with id -1.
 */
#include "config/LocalDataManger.h"

#include <set>
#include <string_view>

LocalDataManger* LocalDataManger::s_instance = nullptr;

LocalDataManger* LocalDataManger::sharedLocalDataManger() {
    if (s_instance) return s_instance;
    static engine::Hold<LocalDataManger>& held = *new engine::Hold<LocalDataManger>;  // outlives every static
    held = engine::make<LocalDataManger>();
    s_instance = held;
    if (!s_instance->init()) destroyInstance();
    return s_instance;
}

// Clears the pointer but not `held`; the next sharedLocalDataManger() puts a new, empty object
// there.
void LocalDataManger::destroyInstance() { s_instance = nullptr; }
bool LocalDataManger::init() { return true; }

LocalDataManger::LocalDataManger() = default;
LocalDataManger::~LocalDataManger() = default;

// Built here alone: 49 tables cost every file that looks one up two seconds.
#define TABLE_DOORS(table)                                                        \
    void LocalDataManger::readConfigtab_##table##Data() { table.load(#table); }   \
    tab_##table##DataStruct LocalDataManger::getConfigtab_##table##DataST(int id) const { return table.row(id); }
ALL_TABLES(TABLE_DOORS)
#undef TABLE_DOORS
void LocalDataManger::readConfigtab_language_Data() { language.load("language_data"); }
tab_language_DataStruct LocalDataManger::getConfigtab_language_Data(int id) const { return language.row(id); }

void LocalDataManger::readAll() {
    static const std::set<std::string_view> unused = {"announcement", "gifts_data", "harm_rank_sys", "harm_times",
                                                      "player_initial_data", "pvprobat_data"};
// Compared with the table's name as text, so an entry above must be spelled exactly as in
// ALL_TABLES.
#define READ(table) \
    if (!unused.contains(#table)) readConfigtab_##table##Data();
    ALL_TABLES(READ)
#undef READ
    readConfigtab_language_Data();
}
