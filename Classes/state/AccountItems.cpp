/*
 * Holds the bag and the links between equipment and heroes. storeItem and forgetItem change
 * m_items, m_itemIdToConfig and m_ownedItemIds together. What a hero wears is kept twice, in the
 * six slots of the hero and in m_wornEquip, and dressHero and undressHero write both. The full
 * list clears everything and builds it again, while the equipment views are put together on demand
 * from a bag record and its config row.
 */
#include "config/rules/Items.h"
#include "state/AccountDataManger.h"
#include "state/Purse.h"
#include "state/Shorthand.h"
#include "state/Told.h"

#include <algorithm>
#include <set>

namespace {

void readAttributes(const tab_equipbase_sysDataStruct& row, EquipVale_ST& values) {
    // The three vectors run in parallel: index i in each belongs to the same attribute.
    for (const rules::Attribute& one : rules::attributesOf(row)) {
        values.kinds.push_back(one.kind);
        values.values.push_back(one.base);
        values.growth.push_back(one.growth);
    }
}

// Quality goes out through its own parameter because the two callers differ: one keeps the quality
// of the bag record, the other takes that of the row.
void readRow(AccountEquip_ST& piece, int& quality) {
    const auto row = tables().getConfigtab_equipbase_sysDataST(piece.configId);
    piece.subtype = row.equip_subtype;
    piece.type = row.equip_type;
    piece.apparelLevel = row.equip_apparel_level;
    quality = row.equip_quality;
    readAttributes(row, piece.values);
}

}  // namespace

void AccountDataManger::initItemList(const Cmd::ItemList& list) {
    // Heroes who wore something before count as changed too. One who has nothing in the new list
    // would otherwise keep the war data of his old equipment.
    std::set<int> changed;
    for (auto& [id, hero] : m_heroes)
        if (std::ranges::any_of(hero.m_equip, [](int worn) { return worn != 0; })) {
            std::ranges::fill(hero.m_equip, 0);
            changed.insert(id);
        }
    m_items.clear();
    m_ownedItemIds.clear();
    m_itemIdToConfig.clear();
    // Has to be empty before the loop, since dressHero only adds to it.
    m_wornEquip.clear();
    for (const Cmd::Item& item : list.list()) {
        AccountStageProp_ST one;
        one.m_configId = item.tid();
        one.m_itemId = item.id();
        one.m_count = item.num();
        one.m_level = levelTold(item.level());
        one.m_holderId = item.htid();
        const auto sort = rules::classOf(item.tid());
        one.m_kind = sort.kind;
        one.m_itemType = sort.type;
        if (sort.kind == rules::Equipment) {
            const auto row = tables().getConfigtab_equipbase_sysDataST(item.tid());
            one.m_quality = row.equip_quality;
            if (item.htid() >= 1) {
                dressHero(item.htid(), item.id(), row.equip_subtype);
                changed.insert(item.htid());
            }
        } else if (item.tid() >= rules::firstItem) {
            // Ids below firstItem have no row looked up and keep the default quality.
            one.m_quality = tables().getConfigtab_item_base_sysDataST(item.tid()).item_quality;
        }
        storeItem(one);
    }
    for (const int hero : changed) updateHeroWarData(hero);
}

void AccountDataManger::storeItem(const AccountStageProp_ST& item) {
    m_itemIdToConfig[item.m_itemId] = item.m_configId;
    m_items[item.m_itemId] = item;
    // An id is listed once, so a stored item that is replaced keeps its place in the order.
    if (std::ranges::find(m_ownedItemIds, item.m_itemId) == m_ownedItemIds.end()) m_ownedItemIds.push_back(item.m_itemId);
}

void AccountDataManger::forgetItem(int itemId) {
    m_items.erase(itemId);
    m_itemIdToConfig.erase(itemId);
    std::erase(m_ownedItemIds, itemId);
}

void AccountDataManger::dressHero(int heroId, int itemId, int subtype) {
    // A piece with another subtype is still listed as worn but fills no slot. The piece that was
    // in the slot before stays in m_wornEquip until undressHero is called for it.
    if (subtype >= 0 && subtype < 6) m_heroes[heroId].m_equip[subtype] = itemId;
    auto& worn = m_wornEquip[heroId];
    if (std::ranges::find(worn, itemId) == worn.end()) worn.push_back(itemId);
}

void AccountDataManger::undressHero(int heroId, int itemId) {
    if (const auto worn = m_wornEquip.find(heroId); worn != m_wornEquip.end()) {
        std::erase(worn->second, itemId);
        // A hero who wears nothing has no entry.
        if (worn->second.empty()) m_wornEquip.erase(worn);
    }
    // Looks for the item and not for the slot: if piece 30 has already replaced piece 21, taking
    // off 21 leaves 30 where it is.
    for (int& slot : m_heroes[heroId].m_equip)
        if (slot == itemId) slot = 0;
}

std::vector<int> AccountDataManger::getItemNetIDWithConfigID(int configId) const {
    std::vector<int> ids;
    for (const auto& [id, item] : m_items)
        if (item.m_configId == configId) ids.push_back(id);
    return ids;
}

int AccountDataManger::countOf(int configId) const {
    int count = 0;
    // Worn pieces do not count as available: free stacks of 5 and 3 and one worn piece give 8.
    for (const auto& [id, item] : m_items)
        if (item.m_configId == configId && item.m_holderId < 1) count += item.m_count;
    return count;
}

std::vector<int> AccountDataManger::getOwnerEquipVector() const {
    std::vector<int> ids;
    // Relies on each listed id being in m_items, or at() throws.
    for (const int id : m_ownedItemIds)
        if (m_items.at(id).m_kind == rules::Equipment) ids.push_back(id);
    return ids;
}

std::vector<AccountEquip_ST> AccountDataManger::getOwnerEquipVectorSpace(int subtype) {
    std::vector<AccountEquip_ST> pieces;
    for (const int id : getOwnerEquipVector()) {
        AccountEquip_ST piece = getEquipDataWithIntID(id);
        if (piece.holderId < 1 && piece.subtype == subtype) pieces.push_back(std::move(piece));
    }
    return pieces;
}

AccountEquip_ST AccountDataManger::getEquipDataWithIntID(int itemId) {
    const AccountStageProp_ST& item = getItemDataWithIntID(itemId);
    AccountEquip_ST piece;
    piece.configId = item.m_configId;
    piece.itemId = item.m_itemId;
    piece.level = item.m_level;
    piece.holderId = item.m_holderId;
    piece.count = item.m_count;
    int unused = 0;
    readRow(piece, unused);
    piece.quality = item.m_quality;
    return piece;
}

// Builds the view from the message and the config row alone, so the piece need not be in the bag.
AccountEquip_ST AccountDataManger::getEquipDataWithItem(const Cmd::Item& item) const {
    AccountEquip_ST piece;
    piece.configId = item.tid();
    piece.itemId = item.id();
    piece.level = levelTold(item.level());
    piece.holderId = item.htid();
    readRow(piece, piece.quality);
    return piece;
}

AccountStageProp_ST& AccountDataManger::getItemDataWithIntID(int itemId) {
    // The position is the number given to purse: 100109 stands at index 1. An id that is not
    // listed gives 5, and its count stays only if purse returns null for that.
    constexpr int money[] = {100110, 100109, 100111, 100112, 100113};  // by currency
    const auto found = m_items.find(itemId);
    AccountStageProp_ST& item = found != m_items.end() ? found->second : m_placeholder;
    if (found == m_items.end()) {
        // All unknown ids share this one record. A reference from an earlier call changes with the
        // next unknown id, so it should not be kept.
        m_placeholder = {};
        m_placeholder.m_configId = m_placeholder.m_itemId = itemId;
    }
    // Rewards leave a record of money in the bag, which knows nothing of what was spent since.
    if (const int* const balance = purse(int(std::ranges::find(money, itemId) - money))) item.m_count = *balance;
    return item;
}

std::vector<int> AccountDataManger::getPowerEquipVectorForHero(int heroId, int slot) {
    const int level = m_heroes[heroId].m_level;
    const int type = tables().getConfigtab_card_attribute_sysDataST(heroId).hero_sub_type;
    std::vector<int> ids;
    for (const int id : getOwnerEquipVector()) {
        const AccountEquip_ST piece = getEquipDataWithIntID(id);
        // A negative id marks a piece the hero is too low for: at level 10, a piece that asks for
        // 12 comes back as -id. Slot -1 takes the pieces of every slot.
        if (piece.type == type && (slot == -1 || piece.subtype == slot)) ids.push_back(level < piece.apparelLevel ? -id : id);
    }
    return ids;
}

std::vector<int> AccountDataManger::getHeroEquipVector(int heroId) const {
    const auto found = m_wornEquip.find(heroId);
    return found == m_wornEquip.end() ? std::vector<int>() : found->second;
}

std::vector<int> AccountDataManger::getOwnerItemsVector() const { return m_ownedItemIds; }
