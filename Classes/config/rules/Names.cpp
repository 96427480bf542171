/*
 * Puts a name together from three rows of one table, one for each part, after reading from row
 * 800000 how many entries each column has.
 */
#include "config/rules/Names.h"

#include "config/LocalDataManger.h"

#include <algorithm>

std::string rules::playerName(unsigned surname, unsigned name, unsigned last) {
    const auto row = [](unsigned at) { return tables().getConfigtab_role_name_sysDataST(800000 + int(at)); };
    const auto counts = row(0);
    // Each count is a divisor below, so an empty column must end the work here.
    if (std::min({counts.surname_num, counts.name_num, counts.last_num}) < 1) return "";
    // The remainder keeps any draw inside its column: with 50 surnames, 123 leads to row 800023.
    return row(surname % unsigned(counts.surname_num)).surname + row(name % unsigned(counts.name_num)).man_name +
           row(last % unsigned(counts.last_num)).last_name;
}
