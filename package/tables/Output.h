#pragma once

#include "config/Tables.h"

#include <map>
#include <string>
#include <vector>

// Writes a table as the game reads it: XML, every byte turned with the key of the build.
void writeTable(const std::string& name, const std::string& rows);
void addField(std::string& to, const char* name, const std::string& value);
void addField(std::string& to, const char* name, double value);

template <class Row> void write(const std::string& name, const std::vector<Row>& rows) {
    std::string text;
    for (const Row& row : rows) {
        text += "<id>";
        Row::each(row, [&](const char* field, const auto& value) { addField(text, field, value); });
        text += "</id>\n";
    }
    writeTable(name, text);
}

// What the parts give each other.
struct Content {
    std::string package, layouts;
    std::map<int, std::vector<int>> sources;  // where an item is won again and again: from item to stages
};
extern Content content;
extern const char* const throneTitles[19];      // from the lowest

void makeHeroes();
void makeSkills();
void makeStages();  // before the items: they name their sources
void makeItems();
void makeLevels();
void makeShops();
void makeGoals();
void makeArena();
void makeGuide();
void makeTexts();
