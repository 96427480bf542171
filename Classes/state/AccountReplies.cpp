/*
 * Requests the account's data and passes each reply to the method that keeps that part. reloadData
 * sends the load commands, and reciveDataHandler picks the message type by command, parses the
 * body and applies it. The tower data comes in two steps, the second being asked for once the
 * first is applied. Replies to hero cards also arrive here and end in takeHeroCard. resetData asks
 * for the stages again when a new day has begun.
 */
#include "app/TimeUtil.h"
#include "config/rules/Items.h"
#include "engine/clock.h"
#include "net/ClientSocketManger.h"
#include "state/AccountDataManger.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"
#include "state/UserActionManage.h"

#include <algorithm>

using namespace client_protocol;

void AccountDataManger::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    // Pushed messages are left alone; only answers to requests are applied.
    if (isPush) return;
    // Parses into a local message, so a body that cannot be read is logged and the account keeps
    // what it had.
    const auto read = [&](auto& message) {
        if (message.ParseFromString(body)) return true;
        log("the reply to %d cannot be read: %d bytes", cmd, body.size());
        return false;
    };
    if (cmd == CP_LOAD_TOWER) {
        Cmd::TowerList stages;
        if (!read(stages)) return;
        initCopyDataFromNet(stages);
        // Sent only after the stages were read and applied. If they cannot be read, the chain ends
        // here.
        ClientSocketManger::sharedClientSocketManger()->send("", CP_LOAD_PATA, this);
    } else if (cmd == CP_LOAD_PATA) {
        Cmd::PataInfo tower;
        if (read(tower)) initTowerDataFromNet(tower);
    } else if (cmd == CP_LOAD_ROLE) {
        Cmd::Role role;
        if (read(role)) initUserBaseData(role);
    } else if (cmd == CP_LOAD_HERO) {
        Cmd::HeroList heroes;
        if (read(heroes)) initHeroList(heroes);
    } else if (cmd == CP_LOAD_ITEM) {
        Cmd::ItemList items;
        if (!read(items)) return;
        initItemList(items);
        // Listeners and open windows read the bag, so they are told after it has been rebuilt.
        ObjectMassageManger::userDataChange();
        QvCommon::RefreshOpenedUi();
    } else if (cmd == CP_TAKE_HERO) {
        Cmd::TakeHero taken;
        if (!read(taken)) return;
        log("%s:\n%s", "英雄卡生成英雄返回", taken.DebugString());
        takeHeroCard(taken);
    }
}

void AccountDataManger::takeHeroCard(const Cmd::TakeHero& reply) {
    if (reply.type() == 0) {
        const Cmd::Hero& from = reply.hero();
        // A hero without skills counts as no gain: nothing is stored, no action is reported and no
        // listener is told.
        if (from.list_size() == 0) return;
        if (!m_heroCardToId.contains(from.tid())) {
            const AccountHero_ST hero = heroFrom(from, 1);
            m_heroCardToId[from.tid()] = from.id();
            m_heroes[from.id()] = hero;
            m_ownedHeroIds.push_back(from.id());
            updateHeroWarData(from.id());
        }
        // Reported for a hero who was already known as well, since it stands outside the check
        // above.
        UserActionManage::sharedUserActionManage()->onUserAction(UserActionManage::HeroGained, 1);
        return ObjectMassageManger::userDataChange();
    }
    if (reply.type() != 1) return;
    const Cmd::Item& item = reply.item();
    if (const auto known = m_items.find(item.id()); known != m_items.end()) {
        // The stack keeps its id, level and holder; only what the reply tells about it is renewed.
        m_itemIdToConfig[item.id()] = item.tid();
        known->second.m_count = item.num();
        return;
    }
    const auto sort = rules::classOf(item.tid());
    storeItem({item.tid(), item.id(), item.num(), 0, item.level(), sort.kind, sort.type, item.htid()});
}

void AccountDataManger::setChatData(const std::vector<Cmd::TalkBroad>& list, const int& channel) {
    // The list replaces the old one and is not appended. Channels other than 1 and 3 change
    // nothing.
    if (channel == 1) m_worldChat = list;
    if (channel == 3) m_unionChat = list;
}

void AccountDataManger::DeleteFriendByUserid(const std::string& uid) {
    const auto found = std::ranges::find_if(m_friends, [&](const Cmd::Simple_Role& one) { return one.uid() == uid; });
    if (found != m_friends.end()) m_friends.erase(found);
}

void AccountDataManger::reloadData() {
    // The hero and item replies rebuild their collections from nothing, so repeating this leaves
    // no stale entries in them.
    for (const int command : {CP_LOAD_ROLE, CP_LOAD_HERO, CP_LOAD_ITEM, CP_LOAD_TOWER})
        ClientSocketManger::sharedClientSocketManger()->send("", command, this);
}

void AccountDataManger::resetData() {
    constexpr int day = 24 * 3600;
    // The interval moves the day's border to the server's midnight. m_lastRefreshTime holds times
    // shifted in the same way, so the two can be compared.
    const int now = int(Clock::seconds()) + TimeUtil::getServerLocalTimeInterval();
    // Whole days are compared: 86399 / 86400 is 0 and 86400 / 86400 is 1, so one second can start
    // a new day. A clock that was set back sends nothing.
    if (now / day <= m_lastRefreshTime / day) return;
    // Set when the request goes out and not when the reply comes, so further calls on the same day
    // stay quiet.
    m_lastRefreshTime = now;
    ClientSocketManger::sharedClientSocketManger()->send("", CP_LOAD_TOWER, this);
}

const std::vector<Cmd::TalkBroad>& AccountDataManger::getChatData(int channel) const { return channel == 1 ? m_worldChat : m_unionChat; }
void AccountDataManger::AddFriendData(const Cmd::Simple_Role& role) { m_friends.push_back(role); }
