/*
 * Keeps the player's heroes and leads from a card's config id to the id the server gave the hero.
 * m_heroes is keyed by the server id, m_heroCardToId maps the card to it, and m_ownedHeroIds holds
 * the order of arrival; a hero must be entered in all three. The full list rebuilds them, while
 * training, buying and card replies touch one hero. heroFrom reads no equipment, so its callers
 * fill the slots where there is something to carry over.
 */
#include "config/rules/Items.h"
#include "state/AccountDataManger.h"
#include "state/Shorthand.h"
#include "state/Told.h"
#include "state/UserActionManage.h"

#include <algorithm>

void AccountDataManger::initHeroWithConfig() {
    constexpr int lastHero = 1499;
    m_allHeroIds.clear();
    for (const int id : tables().card_attribute_sys.ids()) {
        // Stops at the first id above the limit, so ids() has to run upwards for the lower ones to
        // be found.
        if (id > lastHero) break;
        m_allHeroIds.push_back(id);
        m_starNeeds[id] = rules::starNeeds(tables().getConfigtab_card_attribute_sysDataST(id));
    }
}

// The message has no entry for slot 1. `emptySkill`: the level of a slot that is still locked.
AccountHero_ST AccountDataManger::heroFrom(const Cmd::Hero& from, int emptySkill) const {
    AccountHero_ST hero;
    hero.m_cardId = from.tid();
    hero.m_heroId = from.id();
    hero.m_level = levelTold(from.level());
    hero.m_exp = from.exptub();
    hero.m_star = from.advlv();
    hero.m_quality = from.qualv();
    hero.m_power = 1;
    hero.m_skillLevel[0] = from.list_size() > 0 ? levelTold(from.list(0).level()) : 0;
    hero.m_skillOpen[0] = 1;
    hero.m_skillLevel[1] = emptySkill;
    for (int slot = 2; slot < 7; ++slot) {
        // Because slot 1 has no entry, slot 2 reads entry 1 and slot 6 reads entry 5. With three
        // entries, slots 0, 2 and 3 are told, and 4 to 6 get `emptySkill` and stay closed.
        const bool told = slot - 1 < from.list_size();
        hero.m_skillLevel[slot] = told ? levelTold(from.list(slot - 1).level()) : emptySkill;
        hero.m_skillOpen[slot] = told && hero.m_skillLevel[slot] != 0;
    }
    return hero;
}

void AccountDataManger::initHeroList(const Cmd::HeroList& list) {
    m_heroes.clear();
    m_ownedHeroIds.clear();
    m_heroCardToId.clear();
    for (const Cmd::Hero& one : list.list()) {
        // A hero without any skill entry is left out of all three collections.
        if (one.list_size() == 0) {
            log("[AccountDataManger::initHeroList]: hero.list_size()== 0 ..");
            continue;
        }
        AccountHero_ST hero = heroFrom(one, 0);
        // m_wornEquip outlives the clearing above, so equipment that was loaded before the heroes
        // finds its slots here. When the items come later, initItemList dresses the heroes itself;
        // either order works.
        for (const int itemId : getHeroEquipVector(one.id())) {
            const int subtype = getEquipDataWithIntID(itemId).subtype;
            // The subtype is the slot number, and m_equip has six; other values must not be used
            // as an index.
            if (subtype >= 0 && subtype < 6) hero.m_equip[subtype] = itemId;
        }
        m_heroCardToId[one.tid()] = one.id();
        m_heroes[one.id()] = hero;
        m_ownedHeroIds.push_back(one.id());
    }
    initAllHeroWarData();
}

void AccountDataManger::updateHeroFromNet(const Cmd::TrainHero_Response& reply) { applyHero(reply.target(), reply.list()); }
// Does the same as updateHeroFromNet for a reply that also tells a balance.
void AccountDataManger::updataHeroFromNet(const Cmd::BuHero& reply) {
    checkMoney(reply.id(), reply.final());
    applyHero(reply.target(), reply.list());
}

void AccountDataManger::applyHero(const Cmd::Hero& target, const google::protobuf::RepeatedPtrField<Cmd::Item>& items) {
    AccountHero_ST hero = heroFrom(target, 1);
    const bool isNew = !m_heroCardToId.contains(target.tid());
    // Taken as a copy before the maps are overwritten below. The message replaces level, star and
    // skills, and the equipment would be lost without this record. A new hero starts from the
    // default one.
    const AccountHero_ST known = isNew ? AccountHero_ST() : m_heroes[m_heroCardToId[target.tid()]];
    std::copy(std::begin(known.m_equip), std::end(known.m_equip), hero.m_equip);
    hero.m_equipList = known.m_equipList;
    m_heroCardToId[target.tid()] = target.id();
    m_heroes[target.id()] = hero;
    if (isNew) m_ownedHeroIds.push_back(target.id());
    // The items used up come with the count that is left; 0 takes the item out of the bag.
    for (const Cmd::Item& item : items) {
        if (item.num() != 0) m_items[item.id()].m_count = item.num();
        else forgetItem(item.id());
    }
    updateHeroWarData(target.id());
}

void AccountDataManger::takeHeroCard(const Cmd::TakeHero& reply) {
    if (reply.type() == 0) {
        const Cmd::Hero& from = reply.hero();
        if (from.list_size() == 0) return;
        // A hero who is already known is not overwritten, since heroFrom would return him with
        // empty equipment slots.
        if (!m_heroCardToId.contains(from.tid())) {
            const AccountHero_ST hero = heroFrom(from, 1);
            m_heroCardToId[from.tid()] = from.id();
            m_heroes[from.id()] = hero;
            m_ownedHeroIds.push_back(from.id());
            updateHeroWarData(from.id());
        }
        UserActionManage::sharedUserActionManage()->onUserAction(rules::HeroGained, 1);
        return;
    }
    if (reply.type() != 1) return;
    const Cmd::Item& item = reply.item();
    // Type 1 brings an item in place of a hero. If the stack is known, only its config id and
    // count change, and the rest of the record stays.
    if (const auto known = m_items.find(item.id()); known != m_items.end()) {
        m_itemIdToConfig[item.id()] = item.tid();
        known->second.m_count = item.num();
        return;
    }
    const auto sort = rules::classOf(item.tid());
    // The braces fill the struct by position, so this order has to follow its declaration.
    storeItem({item.tid(), item.id(), item.num(), 0, item.level(), sort.kind, sort.type, item.htid()});
}

std::vector<int> AccountDataManger::getOwnerAndNotOwnerHeroVector() const {
    std::vector<int> all = m_allHeroIds;
    for (int& id : all)
        if (std::ranges::find(m_ownedHeroIds, id) == m_ownedHeroIds.end()) id = -id;
    return all;
}

std::vector<std::string> AccountDataManger::getOwnerHeroStringIDVector() const {
    std::vector<std::string> texts;
    // Runs backwards, so the hero gained last comes first. at() throws for an id that has no hero,
    // which is why m_ownedHeroIds may list only ids in m_heroes.
    for (auto id = m_ownedHeroIds.rbegin(); id != m_ownedHeroIds.rend(); ++id)
        texts.push_back(std::to_string(m_heroes.at(*id).m_cardId));
    return texts;
}

int AccountDataManger::getHeroNetIDWithConfigID(int cardId) const {
    const auto found = m_heroCardToId.find(cardId);
    // 0 stands for a card the player does not own, and setLineup stores it as an empty slot.
    return found == m_heroCardToId.end() ? 0 : found->second;
}

int AccountDataManger::getHeroPageIDWithHeroID(int cardId) const {
    const auto needs = m_starNeeds.find(cardId);
    if (needs == m_starNeeds.end()) return 0;
    // The fragments may lie in several stacks; one of their ids is returned, or 0 if there is
    // none.
    const auto stacks = getItemNetIDWithConfigID(needs->second.m_fragmentId);
    return stacks.empty() ? 0 : stacks.front();
}

int AccountDataManger::getHeroNeedStarCount(int cardId, int step) {
    return m_starNeeds[cardId].total(step);
}

std::vector<int>& AccountDataManger::getOwnerHeroVector() { return m_ownedHeroIds; }
// An unknown id adds an empty hero to m_heroes but not to m_ownedHeroIds, so this cannot serve as
// a test of ownership.
AccountHero_ST& AccountDataManger::getHeroDataWithStringID(int heroId) { return m_heroes[heroId]; }
const AccountHero_ST& AccountDataManger::getHeroDataWithStringIDconst(int heroId) { return m_heroes[heroId]; }
