/*
 * Lets the goal rules judge the local player through the general PlayerFacts interface, so that
 * those rules need not know the account.
 */
#pragma once

#include "config/rules/Goals.h"

// The player of this device, as tasks and activities judge them.
class OwnFacts : public rules::PlayerFacts {
public:
    int level() const override;
    int vipLevel() const override;
    int heroes() const override;
    // The star or quality given here and in the next two is a lower bound: whatever stands higher
    // counts too.
    int heroesAtStar(int star) const override;
    int heroesAtQuality(int quality) const override;
    int piecesAtQuality(int quality) const override;
    int teamPower() const override;
    int friends() const override;
    int stars(int stage) const override;
    int campaignStars() const override;
    int bestArenaPlace() const override;
    int arenaPlace() const override;
    int throneHonour() const override;
    int loginDays() const override;
    int loginDaysInARow() const override;
    int diamondsSpent() const override;
    int recharged() const override;
    int largestRecharge() const override;
    int rechargedToday() const override;
};
