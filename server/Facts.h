/*
 * Shows an account through the PlayerFacts interface, so that rules can ask about it without
 * knowing how it is stored. Answers are read from the account when asked, but the arena place is
 * looked up once, on construction.
 */
#pragma once

#include "config/rules/Goals.h"
#include "server/People.h"

namespace server {

// An account, as tasks and activities look at it.
class Facts : public rules::PlayerFacts {
public:
    explicit Facts(Turn& turn) : m_me(turn.see()), m_place(placeOf(turn.realm(), turn.uid())) {}
    static int placeOf(const Realm& realm, const std::string& uid);  // in the arena

    int level() const override { return m_me.level(); }
    int vipLevel() const override { return m_me.vip(); }
    int heroes() const override { return m_me.heroes_size(); }
    int heroesAtStar(int star) const override;
    int heroesAtQuality(int quality) const override;
    int piecesAtQuality(int quality) const override;
    int teamPower() const override;
    int friends() const override { return m_me.friends_size(); }
    int stars(int stage) const override;
    int campaignStars() const override;
    // A stored best of 0 means none yet. Smaller is better: best 12 and place 30 give 12, best 12
    // and place 7 give 7.
    int bestArenaPlace() const override { return m_me.arena_best() ? std::min(m_me.arena_best(), m_place) : m_place; }
    int arenaPlace() const override { return m_place; }
    int throneHonour() const override { return server::throneHonour(m_me.throne_won()); }
    int loginDays() const override { return m_me.login_days(); }
    int loginDaysInARow() const override { return m_me.login_row(); }
    int diamondsSpent() const override { return m_me.diamonds_spent(); }
    int recharged() const override { return 10 * m_me.recharged(); }
    int largestRecharge() const override { return 10 * m_me.largest_recharge(); }
    int rechargedToday() const override { return 10 * m_me.recharged_today(); }

private:
    // A reference, not a copy: the account must outlive this object.
    const Account& m_me;
    // Stays as it was even if the ladder changes later.
    int m_place;
};

}  // namespace server
