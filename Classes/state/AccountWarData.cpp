/*
 * Works out what heroes are worth in battle from their level, star, quality, skills and equipment.
 * The results are stored by hero id and do not follow later changes, so updateHeroWarData has to
 * run again after one.
 */
#include "state/AccountDataManger.h"
#include "state/Shorthand.h"

#include <algorithm>

// Equipment comes from two places: item ids of the account, where those below 1 are skipped, and
// pieces the hero record carries itself.
std::vector<rules::HeroState::Worn> AccountDataManger::wornBy(const AccountHero_ST& hero) {
    std::vector<rules::HeroState::Worn> worn;
    for (const int id : hero.m_equip)
        if (id >= 1) worn.push_back({getItemDataWithIntID(id).m_configId, getItemDataWithIntID(id).m_level});
    for (const AccountEquip_ST& piece : hero.m_equipList) worn.push_back({piece.configId, piece.level});
    return worn;
}

HeroWarData_ST AccountDataManger::ComputeHeroWarData(const AccountHero_ST& hero) {
    rules::HeroState state{hero.m_cardId, hero.m_level, hero.m_star, hero.m_quality, {}, {}, wornBy(hero)};
    std::ranges::copy(hero.m_skillLevel, state.skillLevels);
    std::ranges::copy(hero.m_skillOpen, state.skillOpen);
    return rules::valuesOf(state);
}

void AccountDataManger::updateHeroWarData(int heroId) {
    AccountHero_ST& hero = m_heroes[heroId];
    HeroWarData_ST& war = m_heroWarData[heroId] = ComputeHeroWarData(hero);
    log("AccountDataManger::updateHeroWarData : %d", war.power);
    // The power is held twice, so both copies are written together.
    hero.m_power = war.power;
}

void AccountDataManger::initAllHeroWarData() {
    m_heroWarData.clear();
    for (const auto owned = m_ownedHeroIds; const int id : owned) updateHeroWarData(id);
}

HeroWarData_ST& AccountDataManger::getHeroWarDataWithID(int heroId) { return m_heroWarData[heroId]; }
