/*
 * Turns the raw numbers and texts of the item and equipment tables into values that other rules
 * can reckon with. An id is told by its range where that is enough, and by its row where it is
 * not. Texts pass down a chain: recipeOf relies on pairsOf, which relies on numbersOf, while
 * attributesOf takes its kinds from numbersOf and hands each one to attributeOf. What does not fit
 * comes back as an empty value, 0 or -1 rather than as an error, so callers have to check for it.
 */
#include "config/rules/Items.h"

#include "config/StrSplit.h"

namespace rules {

ItemClass classOf(const tab_item_base_sysDataStruct& row) {
    const int sort = row.item_sub_item;
    switch (sort) {
    case 3: case 18: return {Piece, sort};
    case 1: case 2: case 4: case 5: case 8: case 9: return {Consumable, sort};
    // Gold, diamonds, honour and tower coins count as consumable only in rows marked is_use; the
    // others get NoKind and type -1.
    case 11: case 12: case 13: case 14: return row.is_use ? ItemClass{Consumable, sort} : ItemClass{};
    default: return {};
    }
}

ItemClass classOf(int configId) {
    // Equipment is settled by its id alone, before the item table is asked, and its type is 0
    // because no sort belongs to it.
    if (configId >= firstEquipment) return {Equipment, 0};
    if (configId < firstItem) return {};
    return classOf(tables().getConfigtab_item_base_sysDataST(configId));
}

int heroOf(int configId) {
    // An id in this range is the hero itself and comes back unchanged, without a look at whether
    // such a card exists: 1005 gives 1005.
    if (configId >= 1001 && configId <= 6998) return configId;
    const auto row = tables().getConfigtab_item_base_sysDataST(configId);
    return row.item_sub_item == HeroCard ? row.item_use_effect : 0;
}

int balanceOf(int itemSort) {
    switch (itemSort) {
    case GoldItem: return 0;
    case DiamondItem: return 1;
    case HonourItem: return 2;
    case TowerCoinItem: return 3;
    case FifthCoinItem: return 4;
    default: return -1;
    }
}

std::vector<std::string> attributeOf(const tab_equipbase_sysDataStruct& row, int attribute) {
    const std::string* const columns[] = {
        &row.equip_1,  &row.equip_2,  &row.equip_3,  &row.equip_4,  &row.equip_5,  &row.equip_6,  &row.equip_7,
        &row.equip_8,  &row.equip_9,  &row.equip_10, &row.equip_11, &row.equip_12, &row.equip_13, &row.equip_14,
        &row.equip_15, &row.equip_16, &row.equip_17, &row.equip_18, &row.equip_19, &row.equip_20};
    // The number comes from table text, so it is checked before it becomes an index: 1 leads to
    // columns[0], 20 to columns[19].
    if (attribute < 1 || attribute > 20) return {};
    return StrSplit::split(*columns[attribute - 1], ",");
}

std::vector<Attribute> attributesOf(const tab_equipbase_sysDataStruct& row) {
    std::vector<Attribute> all;
    // With equip_attribute "1;4" and equip_4 "30,2.5", kind 4 yields {4, 30, 2.5}. A kind whose
    // column lacks the second part is left out.
    for (const int kind : numbersOf(row.equip_attribute, ";"))
        if (const auto pair = attributeOf(row, kind); pair.size() >= 2)
            all.push_back({kind, std::atoi(pair[0].c_str()), std::strtof(pair[1].c_str(), nullptr)});
    return all;
}

std::vector<int> numbersOf(const std::string& text, const std::string& delimiters) {
    std::vector<int> numbers;
    // A piece that is no number becomes 0 and keeps its place, so the positions of the others do
    // not shift.
    for (const std::string& one : StrSplit::split(text, delimiters)) numbers.push_back(std::atoi(one.c_str()));
    return numbers;
}

std::vector<Pair> pairsOf(const std::string& text) {
    std::vector<Pair> pairs;
    // Numbers after the second are ignored: "7,2,9" gives {7, 2}.
    for (const std::string& piece : StrSplit::split(text, ";"))
        if (const auto numbers = numbersOf(piece); numbers.size() >= 2) pairs.push_back({numbers[0], numbers[1]});
    return pairs;
}

Recipe recipeOf(const tab_item_base_sysDataStruct& row) {  // "gold;makes,needed"
    const auto parts = StrSplit::split(row.item_compound, ";");
    // "500;300012,20" means 500 gold and 20 pieces for one 300012. Exactly two parts are asked
    // for, so a text with another pair behind it gives no recipe.
    const auto made = parts.size() == 2 ? pairsOf(parts[1]) : std::vector<Pair>();
    return made.empty() ? Recipe() : Recipe{std::atoi(parts[0].c_str()), made[0].id, made[0].count};
}

}  // namespace rules
