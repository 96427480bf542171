#pragma once

#include "config/ConfigTable.h"
#include "config/Tables.h"
#include "engine/object.h"

// The design data of the game: 49 tables, each read once from the package and then looked up by id.
//     tables().getConfigtab_vip_sysDataST(242003).black_market
// A look-up answers a copy of the row; an absent id answers a row whose id is -1.
class LocalDataManger : public engine::Object {
public:
    LocalDataManger();
    ~LocalDataManger() override;
    static LocalDataManger* sharedLocalDataManger();
    static void destroyInstance();
    bool init();

    static std::string getXmlFile(const std::string& path) { return config::tableText(path); }

#define TABLE_DOORS(table)                               \
    config::ConfigTable<tab_##table##DataStruct> table;  \
    void readConfigtab_##table##Data();                  \
    tab_##table##DataStruct getConfigtab_##table##DataST(int id) const;
    ALL_TABLES(TABLE_DOORS)
#undef TABLE_DOORS

    config::ConfigTable<tab_language_DataStruct> language;
    void readConfigtab_language_Data();
    tab_language_DataStruct getConfigtab_language_Data(int id) const;

    void readAll();  // the 43 tables that the game uses

private:
    static LocalDataManger* s_instance;
};
inline LocalDataManger& tables() { return *LocalDataManger::sharedLocalDataManger(); }
