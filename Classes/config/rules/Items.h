#pragma once

#include "config/LocalDataManger.h"

#include <vector>

namespace rules {

constexpr int firstEquipment = 300001, firstItem = 10001;

// The `item_sub_item` of the table of items.
enum ItemSort : int { HeroChip = 3, SweepTicket = 4, HeroCard = 10, GoldItem = 11, DiamondItem = 12, HonourItem = 13,
                      TowerCoinItem = 14, Fragment = 18, FifthCoinItem = 19, EnergyItem = 21 };

enum ItemKind : int { NoKind = -1, Equipment = 1, Piece = 2, Consumable = 3 };
struct ItemClass { int kind = NoKind, type = -1; };
ItemClass classOf(const tab_item_base_sysDataStruct& row);
ItemClass classOf(int configId);  // also of equipment

int heroOf(int configId);         // whom a hero card calls, or the hero itself; 0: it is neither
int balanceOf(int itemSort);      // gold 0, diamonds 1, honour 2, tower currency 3, the fifth 4; else -1

// What the column "equip_4" says for the attribute 4: "base,growth" cut in pieces. Attributes 1 to 20; else nothing.
std::vector<std::string> attributeOf(const tab_equipbase_sysDataStruct& equipment, int attribute);
struct Attribute { int kind = 0, base = 0; float growth = 0; };  // growth: with each level of strengthening
std::vector<Attribute> attributesOf(const tab_equipbase_sysDataStruct& equipment);  // all that the piece has

std::vector<int> numbersOf(const std::string& text, const std::string& delimiters = ",");
struct Pair { int id = 0, count = 0; };
std::vector<Pair> pairsOf(const std::string& text);  // "id,count;id,count"; pieces with fewer numbers are left out

// What fragments and chips become. Of a hero's chips the gold says nothing.
struct Recipe { int gold = 0, makes = 0, needed = 0; };  // needed 0: there is none
Recipe recipeOf(const tab_item_base_sysDataStruct& row);

}  // namespace rules
