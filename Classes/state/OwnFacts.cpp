/*
 * Answers the rules' questions about the player straight from the account. Nothing is stored, so a
 * fresh OwnFacts costs little and always shows the current state. Most answers are a single field;
 * the rest count or add up heroes, equipment or stages on each call.
 */
#include "state/OwnFacts.h"

#include "config/rules/Items.h"
#include "state/Shorthand.h"

#include <algorithm>

int OwnFacts::level() const { return account().m_level; }
int OwnFacts::vipLevel() const { return account().m_vipLevel; }
int OwnFacts::heroes() const { return int(account().m_ownedHeroIds.size()); }
int OwnFacts::friends() const { return int(account().m_friends.size()); }
int OwnFacts::stars(int stage) const { return account().getCopyDataWithId(stage).m_stars; }
int OwnFacts::bestArenaPlace() const { return account().m_arenaMaxRank; }
int OwnFacts::arenaPlace() const { return account().m_arenaRank; }
int OwnFacts::throneHonour() const { return account().m_throneHonor; }
int OwnFacts::loginDays() const { return account().m_loginDays; }
int OwnFacts::loginDaysInARow() const { return account().m_serialLoginDays; }
int OwnFacts::diamondsSpent() const { return account().m_consumeGem; }
int OwnFacts::recharged() const { return account().m_recharge; }
int OwnFacts::largestRecharge() const { return account().m_maxRecharge; }
int OwnFacts::rechargedToday() const { return account().m_dayRecharge; }

// The member pointer picks the field to compare. The bound is included: with stars 2, 3 and 5 and
// a least of 3 the result is 2.
static int heroesWhere(int AccountHero_ST::*step, int least) {
    return int(std::ranges::count_if(account().m_ownedHeroIds, [&](int id) { return account().m_heroes[id].*step >= least; }));
}
int OwnFacts::heroesAtStar(int star) const { return heroesWhere(&AccountHero_ST::m_star, star); }
int OwnFacts::heroesAtQuality(int quality) const { return heroesWhere(&AccountHero_ST::m_quality, quality); }

int OwnFacts::piecesAtQuality(int quality) const {
    int count = 0;
    // The kind is checked first, because only equipment has its config id in this table. The
    // quality comes from the table row, not from the item, and each comparison adds 0 or 1.
    for (const auto& [id, item] : account().m_items)
        if (item.m_kind == rules::Equipment)
            count += tables().getConfigtab_equipbase_sysDataST(item.m_configId).equip_quality >= quality;
    return count;
}

int OwnFacts::teamPower() const {
    int sum = 0;
    // Places below 1 are empty. The powers are those last stored by updateHeroWarData.
    for (const int hero : account().m_nomalLineup)
        if (hero >= 1) sum += account().getHeroWarDataWithID(hero).power;
    return sum;
}

int OwnFacts::campaignStars() const {
    int sum = 0;
    for (const auto& [id, stage] : account().m_copyData) {
        const int type = tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type;
        // Stars from stages of other types do not count.
        if (type == 1 || type == 2) sum += stage.m_stars;
    }
    return sum;
}
