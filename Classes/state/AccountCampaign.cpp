/*
 * Takes replies about campaign stages, sweeps and the tower into the player's records, and keeps
 * what the last win or sweep brought. Item counts in these replies are new totals, not gains, so
 * the handlers with rewards first let gained compare them with what the player holds, and only
 * then store them through takeRole and addItemList. Stage records lie in m_copyData by id; the
 * tower's progress stands apart in m_tower, its boxes in m_towerBoxes.
 */
#include "config/rules/Items.h"
#include "config/rules/Stages.h"
#include "state/AccountDataManger.h"
#include "state/Purse.h"
#include "state/Shorthand.h"
#include "state/Told.h"

#include <algorithm>

namespace {

constexpr int tower = 10;

ItemData_ST resultOf(const Cmd::Item& item, int gained) { return {item.id(), item.tid(), gained, item.level(), item.htid()}; }

}  // namespace

// Merges by id: a listed stage is replaced whole, one that is not listed keeps its record.
void AccountDataManger::initCopyDataFromNet(const Cmd::TowerList& list) {
    for (const Cmd::Tower& one : list.list())
        m_copyData[one.tid()] = {one.tid(), one.appraise(), one.count(), one.reset(), one.timestamp(), one.total()};
}

void AccountDataManger::initCopyRoomDataFromNet(const Cmd::EnterTower_Response& reply) {
    m_copyRooms.clear();
    // This order fixes the index for getCopyRoomDataWithIndex: 0 is one, 1 is two, 2 is thr.
    for (const Cmd::TowerRoom* room : {&reply.one(), &reply.two(), &reply.thr()}) {
        CopyRoomData_ST data;
        data.m_gold = room->gold();
        for (const Cmd::Monster& monster : room->list()) {
            auto& drops = data.m_drops[monster.sit()];
            // If two monsters of a room share a place, the drops of the later one replace those of
            // the earlier.
            drops.clear();
            for (const Cmd::SimpleItem& item : monster.list()) drops.push_back({item.tid(), item.num()});
        }
        m_copyRooms.push_back(std::move(data));
    }
}

CopyRoomData_ST AccountDataManger::getCopyRoomDataWithIndex(int index) const {
    return index >= 0 && index < int(m_copyRooms.size()) ? m_copyRooms[size_t(index)] : CopyRoomData_ST();
}

void AccountDataManger::takeRole(int level, int experience, int gold, int energy) {
    m_gold = gold;
    m_exp = experience;
    // Must come before takeEnergy, which reckons with the energy limit that setUserLeve reads from
    // the level's row.
    setUserLeve(level);
    takeEnergy(energy, m_energyTime);
}

// By how much a reply raises what the player has. Money is a balance, whatever its id in the bag.
int AccountDataManger::gained(const Cmd::Item& item) {
    // With 100 held and 120 told, the gain is 20. This holds only until the reply is stored;
    // afterwards the difference would be 0. Subtracting in 64 bits keeps the difference from
    // overflowing an int.
    const int sort = tables().getConfigtab_item_base_sysDataST(item.tid()).item_sub_item;
    const int* const money = purse(rules::balanceOf(sort));
    return within(int64_t(item.num()) - (money ? *money : getItemDataWithIntID(item.id()).m_count));
}

void AccountDataManger::initCopyWinDataFromNet(const Cmd::TowerResult_Response& reply, int levelId, int copyType) {
    m_copyWin = {reply.gold(), reply.finalgold(), reply.tub(), reply.mclv(), reply.mctub(), reply.engery(), reply.exp(),
                 reply.count(), reply.appraise(), reply.timestamp(), {}, {}};
    for (const Cmd::Hero& one : reply.hlist()) {
        AccountHero_ST& hero = m_heroes[one.id()];
        // The last two values are the level and experience from before, so they must be read
        // before the hero is overwritten.
        m_copyWin.m_changedHeroes.push_back({one.id(), one.tid(), one.level(), one.exptub(), one.advlv(), one.qualv(),
                                             hero.m_level, hero.m_exp});
        hero.m_level = levelTold(one.level());
        hero.m_exp = one.exptub();
        // Comes after the new level is set, so that the war data follow it.
        updateHeroWarData(one.tid());
    }
    Cmd::ItemList items;
    *items.mutable_list() = reply.ilist();
    // Must run before takeRole, which sets gold to its final balance: with 500 held and 620 told,
    // an entry for gold would then show 0 instead of 120.
    for (const Cmd::Item& item : reply.ilist()) m_copyWin.m_resultItems.push_back(resultOf(item, gained(item)));

    takeRole(reply.mclv(), reply.mctub(), reply.finalgold(), reply.engery());
    addItemList(items);
    if (copyType == tower) {
        m_tower.m_curLevel = reply.count();
        // The highest level is one below the count and never falls: a count of 8 raises 6 to 7, a
        // count of 3 leaves 6.
        m_tower.m_maxLevel = std::max(m_tower.m_maxLevel, within(reply.count()) - 1);
    } else {
        CopyData_ST& stage = m_copyData[levelId];
        stage.m_levelId = levelId;
        // A worse repeat does not lower the stars: 3 held and 1 told stay 3.
        stage.m_stars = std::max(stage.m_stars, reply.appraise());
        stage.m_count = reply.count();
        stage.m_time = reply.timestamp();
        // The count also goes to the record that countedOn names, the same one a sweep updates.
        m_copyData[rules::countedOn(levelId, copyType)].m_count = reply.count();
    }
}

void AccountDataManger::initMopUpDataFromNet(const Cmd::MopupTower_Response& reply, int levelId, int copyType) {
    constexpr int sweepTicket = 100107;
    m_mopUp = {reply.gold(), reply.finalgold(), reply.tub(), reply.mclv(), reply.mctub(), reply.engery(), reply.count(), {}};
    Cmd::ItemList items;
    *items.mutable_list() = reply.ilist();
    for (const Cmd::Item& item : reply.tlist()) {
        // With 10 tickets held, one used and three won, the reply tells 12, and 12 - 10 + 1 gives
        // the 3 that were won.
        const int used = item.tid() == sweepTicket ? 1 : 0;  // the sweep took one of what it gives
        // Only entries of tlist become results; those of ilist are stored without being listed.
        m_mopUp.m_resultItems.push_back(resultOf(item, gained(item) + used));
        *items.add_list() = item;
    }
    // With level 0, stage count, role level, experience, gold and energy stay untouched, yet the
    // items are still stored.
    if (levelId != 0) {
        m_copyData[rules::countedOn(levelId, copyType)].m_count = reply.count();
        takeRole(reply.mclv(), reply.mctub(), reply.finalgold(), reply.engery());
    }
    addItemList(items);
}

void AccountDataManger::initTowerDataFromNet(const Cmd::PataInfo& info) {
    m_towerBoxes.clear();
    for (const Cmd::LevelInfo& box : info.list()) m_towerBoxes[box.tid()] = {box.tid(), box.state()};
    m_tower.m_curLevel = info.curlevel();
    m_tower.m_maxLevel = info.maxlevel();
    m_tower.m_reset = info.reset();
    m_tower.m_time = info.timestamp();
}

void AccountDataManger::resetBoxData() {
    // The boxes stay in the map; only their states go back.
    for (auto& [id, box] : m_towerBoxes) box.m_state = 0;
}

void AccountDataManger::initTowerBoxReward(const Cmd::ItemList& list) {
    m_towerBoxReward.clear();
    // Built before addItemList stores the totals, or the gains would be lost.
    for (const Cmd::Item& item : list.list())
        m_towerBoxReward.push_back({item.tid(), item.id(), gained(item), 0, item.level(), -1, -1, item.htid()});
    addItemList(list);
}

// Not const, since an unknown id adds an empty record; getBoxDataWithId does the same for boxes.
CopyData_ST AccountDataManger::getCopyDataWithId(int levelId) { return m_copyData[levelId]; }
void AccountDataManger::updateCopyCountWithId(int levelId, int count) { m_copyData[levelId].m_count = count; }
void AccountDataManger::updateCopyResetWithId(int levelId, int reset) { m_copyData[levelId].m_reset = reset; }
CopyWinData_ST AccountDataManger::getCopyWinData() const { return m_copyWin; }
MopUpData_ST AccountDataManger::getMopUpData() const { return m_mopUp; }
DevilTowerData_ST AccountDataManger::getTowerData() const { return m_tower; }
void AccountDataManger::setTowerData(const DevilTowerData_ST& tower) { m_tower = tower; }
TowerBoxData_ST AccountDataManger::getBoxDataWithId(int levelId) { return m_towerBoxes[levelId]; }
void AccountDataManger::setBoxDataWithId(int levelId) { m_towerBoxes[levelId].m_state = 1; }
std::vector<AccountStageProp_ST>& AccountDataManger::getTowerBoxReward() { return m_towerBoxReward; }
