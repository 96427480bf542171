/*
 * Holds the one player object and its role data: name, level, money, energy and recharges. After a
 * login, initUserID sets the uid, then initUserBaseData fills the role and first drops the old
 * lists if the account has changed. The level decides the energy limit, so setUserLeve has to run
 * before energy is taken or grown. Money is reached by number through purse, and reloadData and
 * resetData ask the server for fresh data.
 */
#include "state/AccountDataManger.h"

#include "app/ObserverManger.h"
#include "app/TimeUtil.h"
#include "config/rules/Levels.h"
#include "engine/clock.h"
#include "engine/data.h"
#include "engine/files.h"
#include "net/ClientSocketManger.h"
#include "state/ObjectMassageManger.h"
#include "state/Purse.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/Told.h"

#include <algorithm>

using namespace client_protocol;

static Hold<AccountDataManger>& instance() {
    // Allocated and never deleted, so that no destructor runs on it at program exit;
    // destroyInstance is what lets go of the player.
    static auto& one = *new Hold<AccountDataManger>;
    return one;
}

AccountDataManger* AccountDataManger::sharedAccountDataManger() {
    if (!instance()) {
        instance() = make<AccountDataManger>();
        // If init fails, the holder is emptied again, the caller gets null and the next call
        // starts over.
        if (!instance()->init()) instance() = {};
    }
    return instance();
}

void AccountDataManger::destroyInstance() {
    if (!instance()) return;
    // Comes before the release, so that the observer does not keep calling a player that is gone.
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("netstate", instance().get(),
                                                                   &AccountDataManger::ClientNetStateChangeCallBack);
    instance() = {};
}

// Starting from the present keeps resetData quiet until the day changes.
AccountDataManger::AccountDataManger() : m_lastRefreshTime(int(Clock::seconds())) {}

bool AccountDataManger::init() {
    ObserverManger::shareObserverManger()->registerCallBackEvent("netstate", this, &AccountDataManger::ClientNetStateChangeCallBack);
    m_name = Settings::text("key_user_name");
    m_figure = Settings::number("key_user_figure");
    // A figure of 0 gives way to 12400, until initUserBaseData brings the server's.
    if (m_figure == 0) m_figure = 12400;
    constexpr int third[] = {1008, 1010, 1015, 1029, 1003};
    std::copy(std::begin(third), std::end(third), m_zhenZhanLineup);
    return true;
}

// Only writes to the log; states other than 11, 12 and 13 pass without a trace.
void AccountDataManger::ClientNetStateChangeCallBack(std::string, Object* object) {
    const int state = numberOf(object);
    if (state == 11) log("CONNECT_SUCCEED:net state is change to %d", state);
    if (state == 12) log("CONNECT_FAIL:net state is change to %d", state);
    if (state == 13) log("DISCONNECT:net state is change to %d", state);
}

void AccountDataManger::initUserBaseData(const Cmd::Role& role) {
    // Remembers the current uid and compares it with the one loaded before, so loading the same
    // account again forgets nothing. The first load counts as another account, as m_loadedUid is
    // still empty.
    const bool isOther = std::exchange(m_loadedUid, m_uid) != m_uid;
    if (isOther) forgetAccount();
    setNameFigure(role.name(), role.figure());
    m_exp = role.mctub();
    setUserLeve(role.mclv());
    if (isOther || !m_prevLevel) m_prevLevel = m_level;  // else the city tells of a rise that no answer has told of
    m_gold = role.gold();
    m_diamond = role.token();
    m_honor = role.honor();
    m_vipExp = role.viptub();
    m_vipLevel = role.viplv();
    m_alchemyCount = role.alchemy();
    m_buyEnergyCount = role.buyenergy();
    m_towerCoin = role.pata();
    TaskManage::shareTaskManage()->setLiveness(role.liveness());
    // Stays behind setUserLeve, which sets the limit that energy grows to.
    takeEnergy(role.energy(), role.energytime());
}

// What one account leaves behind must not show under another.
void AccountDataManger::forgetAccount() {
    Reset();
    m_mails.clear();
    m_unionChat.clear();
    m_wornEquip.clear();
    m_itemIdToConfig.clear();
    m_prisoners.clear();
    m_arenaOpponents.clear();
    m_arenaRecords.clear();
    m_prisonRecords.clear();
    m_friendTeams.clear();
    m_thronePlayers.clear();
    m_throneIncome.clear();
}

void AccountDataManger::setUserLeve(int level) {
    // From level 10 to 12, m_prevLevel becomes 10. If 13 follows before that rise is told, 10 is
    // below 12 and stays, so the rise reads 10 to 13.
    if (m_level < level && m_prevLevel >= m_level) m_prevLevel = m_level;  // else an earlier rise is still to be told
    m_level = level;
    const auto row = rules::levelRow(level);
    m_heroLevelLimit = row.hero_level_limit;
    m_equipStrengthLimit = row.equip_strength_limit;
    m_energyLimit = row.energy_limit;
}

// Also saved in the settings, where init finds both at the next start.
void AccountDataManger::setNameFigure(const std::string& name, const int& figure) {
    Settings::setText("key_user_name", name);
    Settings::setNumber("key_user_figure", figure);
    m_name = name;
    m_figure = figure;
}

void AccountDataManger::setUserEnergy(int energy) {
    log("[AccountDataManger::setUserEnergy] :%d", energy);
    m_energy = energy;
}
void AccountDataManger::takeEnergy(int energy, int growsFrom) {
    m_energyTime = std::min(growsFrom, int(TimeUtil::getServerSeconds()));  // this clock may be behind the server's
    // Called only to move m_energyTime forward; the amount it reckons is overwritten by the
    // server's on the next line. Without this call, the next growEnergy would add the points since
    // growsFrom a second time.
    growEnergy();  // which is in it already
    setUserEnergy(energy);
}
bool AccountDataManger::growEnergy() {
    const rules::Energy now = rules::grown({m_energy, m_energyTime}, m_energyLimit, TimeUtil::getServerSeconds());
    // Stored even when the amount stays the same, so the next call reckons from the time that
    // grown returned.
    m_energyTime = int(now.since);
    if (now.amount == m_energy) return false;
    setUserEnergy(now.amount);
    return true;
}

void AccountDataManger::initroleStatusInfoFromNet(const Cmd::RoleStatus& status) {
    constexpr int64_t diamondsForMoney = 10;
    m_loginDays = status.login();
    m_serialLoginDays = status.ongologin();
    m_consumeGem = status.consumegem();
    // Money is counted in diamonds, 30 becoming 300. The 64-bit factor widens an int before
    // multiplying, and within brings the product back to an int.
    m_recharge = within(status.recharge() * diamondsForMoney);
    m_maxRecharge = within(status.maxrecharge() * diamondsForMoney);
    m_dayRecharge = within(status.dayrecharge() * diamondsForMoney);
    m_hasMail = status.email();
}

void AccountDataManger::RechargeResult(const Cmd::Recharge& result) {
    m_vipExp = result.viptub();
    m_vipLevel = result.viplv();
    m_diamond = result.diamond();
}

int* purse(int currency) {
    AccountDataManger& player = account();
    // The position is the currency's number, so the order must not change. Callers get a pointer
    // to the balance itself and can write through it; any number outside 0 to 4 gives null.
    int* const purses[] = {&player.m_gold, &player.m_diamond, &player.m_honor, &player.m_towerCoin, &player.m_fifthCoin};
    return currency >= 0 && currency < int(std::size(purses)) ? purses[currency] : nullptr;
}
void AccountDataManger::checkMoney(int currency, int value) {
    // The value replaces the balance and is not added to it. An unknown currency up to 10, such as
    // 7, is logged, while 11 and above are passed over silently.
    if (int* const money = purse(currency)) *money = value;
    else if (currency <= 10) log("%s", words(80034));
}

// --- asked for again

static void load(std::initializer_list<int> commands) {
    // Each command goes out with an empty body; nothing here waits for the replies.
    for (const int command : commands) ClientSocketManger::sharedClientSocketManger()->send("", command);
}

void AccountDataManger::reloadData() {
    load({CP_LOAD_ROLE, CP_LOAD_HERO, CP_LOAD_ITEM, CP_LOAD_TEAM, CP_LOAD_SIGN, CP_LOAD_TOWER, CP_LOAD_TASK, CP_LOAD_ACHIEVEMENT,
          CP_LOAD_PATA});
}

void AccountDataManger::resetData() {
    const int now = int(TimeUtil::getServerSeconds());
    if (Clock::local(now).yearday == Clock::local(m_lastRefreshTime).yearday) return;  // the server's days begin at midnight, too
    // Set before asking, so that further calls on the same day send nothing.
    m_lastRefreshTime = now;
    load({CP_LOAD_TOWER, CP_LOAD_PATA});
}

// Has to run before initUserBaseData, which tells by m_uid whether the account has changed.
void AccountDataManger::initUserID(const Cmd::Login_Response& reply) { m_uid = reply.uid(); }
// Drops the stage records only; forgetAccount clears the other lists itself.
void AccountDataManger::Reset() { m_copyData.clear(); }
