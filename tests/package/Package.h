#pragma once

#include "config/LocalDataManger.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "engine/outside.h"

#include <gtest/gtest.h>
#include <set>

// The application package as it was built, and the sources that name things of it.
class Package : public testing::Test {
protected:
    Package() : tables(*LocalDataManger::sharedLocalDataManger()) {
        engine::outside().packageFolder = PACKAGE_FOLDER;
#define READ(table) tables.readConfigtab_##table##Data();
        ALL_TABLES(READ)
#undef READ
        tables.readConfigtab_language_Data();
    }

    LocalDataManger& tables;
};

template <class Row> std::vector<Row> rowsOf(const config::ConfigTable<Row>& table) {
    std::vector<Row> rows;
    for (const int id : table.ids()) rows.push_back(table.row(id));
    return rows;
}

inline std::vector<int> numbersIn(const std::string& text, const char* between = ",") {
    std::vector<int> numbers;
    for (const std::string& piece : StrSplit::split(text, between)) numbers.push_back(std::atoi(piece.c_str()));
    return numbers;
}

bool packageHas(const std::string& file);
const std::set<std::string>& framesOf(const std::string& sheet);                 // "uiplist/fram0"
std::vector<std::string> packageFiles(const std::string& extension);             // relative to the package

struct Mention {
    std::string name, file;
};
// What the first group of the pattern finds in the game's own code.
std::vector<Mention> mentions(const std::string& pattern);
