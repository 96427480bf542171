/*
 * Brings item records from server replies into the local bag, where a told count replaces the old
 * one. Each public method hands its records to takeItem with a Source, which decides how money,
 * hero cards, energy and worn equipment are treated. takeItem collects the heroes whose equipment
 * changed, and the callers for lists and equipment recompute their war data after the last record.
 * A hero card leaves this path early: it becomes a request, and the hero arrives with the reply to
 * it.
 */
#include "config/rules/Items.h"
#include "net/ClientSocketManger.h"
#include "state/AccountDataManger.h"
#include "state/Shorthand.h"
#include "state/Told.h"

#include <algorithm>

// Replies tell what the player has now, not what came. Three kinds of them differ in small ways: lists of rewards, tools
// bought or used, and equipment that was worked on.

void AccountDataManger::addItemList(const Cmd::ItemList& list) {
    std::vector<int> changed;
    for (const Cmd::Item& item : list.list()) takeItem(item, Source::List, changed);
    // Waits until all records are in, so a hero who swapped several pieces is computed once, on
    // the final state.
    for (const int hero : changed) updateHeroWarData(hero);
}

void AccountDataManger::addToolFromNet(const Cmd::BuItem& reply) {
    checkMoney(reply.id(), reply.final());
    // Stays empty: takeItem sets the holder to 0 for Source::Tool and so marks no hero.
    std::vector<int> none;
    for (const Cmd::Item& item : reply.list())
        if (item.tid() != 0) takeItem(item, Source::Tool, none);
}

void AccountDataManger::equipStreng(const Cmd::BuItem& reply) {
    checkMoney(reply.id(), reply.final());
    std::vector<int> changed;
    for (const Cmd::Item& item : reply.list()) takeItem(item, Source::Equipment, changed);
    for (const int hero : changed) updateHeroWarData(hero);
}

void AccountDataManger::takeItem(const Cmd::Item& item, Source source, std::vector<int>& changed) {
    // In tool and equipment replies these ids are looked up among the owned heroes and logged, and
    // nothing is stored. A reward list lets them go on to the item table.
    if (source != Source::List && item.tid() >= 1001 && item.tid() <= 6998)
        return log("%s", m_heroCardToId.contains(item.tid()) ? "heave hero" : "no heave hero");

    AccountStageProp_ST one;
    one.m_configId = item.tid();
    one.m_itemId = item.id();
    one.m_count = item.num();
    // Level 1 and holder 0 matter only for a tool that is new to the bag; a known record keeps its
    // own below.
    one.m_level = source == Source::Tool ? 1 : levelTold(item.level());
    one.m_holderId = source == Source::Tool ? 0 : within(item.htid());
    const auto mark = [&](int hero) {
        if (std::ranges::find(changed, hero) == changed.end()) changed.push_back(hero);
    };

    if (item.tid() < rules::firstEquipment) {
        const auto row = tables().getConfigtab_item_base_sysDataST(item.tid());
        if (row.item_sub_item == rules::HeroCard) return turnHeroCard(item, row.item_use_effect, source);
        one.m_quality = std::max(0, row.item_quality);
        const int balance = rules::balanceOf(row.item_sub_item);
        // In an equipment reply, money that is_use marks as usable is kept as an ordinary item,
        // except FifthCoinItem. The other sources treat money as a balance in every case.
        const bool usable = source == Source::Equipment && row.is_use && row.item_sub_item != rules::FifthCoinItem;
        if (balance >= 0 && !usable) {
            checkMoney(balance, item.num());
        } else if (row.item_sub_item == rules::EnergyItem && source == Source::Tool) {
            // Here the count is a gain and not a total: 40 energy and a count of 60 make 100. The
            // sum is taken in 64 bits so that it cannot overflow before within narrows it.
            m_energy = within(int64_t(m_energy) + item.num());
        } else {
            const auto sort = rules::classOf(row);
            one.m_kind = sort.kind;
            one.m_itemType = sort.type;
        }
    } else {
        const auto row = tables().getConfigtab_equipbase_sysDataST(item.tid());
        one.m_kind = rules::Equipment;
        one.m_itemType = 0;
        one.m_quality = std::max(0, row.equip_quality);
        // The sign of the holder carries the move: 37 means worn by hero 37, and -37 in a reward
        // list means taken off hero 37, after which the piece is stored with holder 0.
        if (one.m_holderId >= 1) {
            dressHero(one.m_holderId, one.m_itemId, row.equip_subtype);
            mark(one.m_holderId);
        } else if (one.m_holderId < 0 && source == Source::List) {  // taken off that hero
            log("%s", words(80033));
            undressHero(-one.m_holderId, one.m_itemId);
            mark(-one.m_holderId);
            one.m_holderId = 0;
        }
    }

    const auto known = m_items.find(one.m_itemId);
    if (known == m_items.end()) return storeItem(one);
    // A known item goes at count 0. A count below 0 removes it only when it comes from a reward
    // list.
    if (one.m_count == 0 || (one.m_count < 0 && source == Source::List)) return forgetItem(one.m_itemId);
    if (source == Source::Tool) {  // the rest of the record stays
        known->second.m_count = one.m_count;
        one = known->second;
    }
    storeItem(one);
}

void AccountDataManger::turnHeroCard(const Cmd::Item& item, int heroId, Source source) {
    // Must be noted before the reply comes, because takeHeroCard then enters the hero in
    // m_heroCardToId and the difference is lost. Equipment replies leave the flag as it was.
    if (source != Source::Equipment) m_heroCardNewHero = !m_heroCardToId.contains(heroId);
    Cmd::TemplateIdx_Request request;
    request.set_tid(item.tid());
    log("%s:\n%s", "英雄卡发送数据", request.DebugString());
    ClientSocketManger::sharedClientSocketManger()->send(request.SerializeAsString(), client_protocol::CP_TAKE_HERO);
}
