/*
 * Stores lineups of five as server hero ids and exchanges them with callers as card ids in text
 * form. The setters go through setLineup and m_heroCardToId, the getters through m_heroes, so the
 * heroes must be loaded before either gives useful results.
 */
#include "state/AccountDataManger.h"

#include <algorithm>

std::vector<std::string> AccountDataManger::lineupTexts(const int (&lineup)[5]) {
    std::vector<std::string> texts;
    for (const int hero : lineup) texts.push_back(hero < 1 ? "0" : std::to_string(m_heroes[hero].m_cardId));
    return texts;
}

std::vector<std::string> AccountDataManger::getZhenZhanLineupVector() {
    std::vector<std::string> texts;
    // Empty slots are left out here, so the result may be shorter than five and does not show
    // positions.
    for (const int hero : m_zhenZhanLineup)
        if (hero > 0) texts.push_back(std::to_string(m_heroes[hero].m_cardId));
    return texts;
}

void AccountDataManger::setLineup(int (&lineup)[5], const std::vector<std::string>& cards) {
    // Texts beyond the fifth are ignored, and with only two given, slots 2 to 4 keep their heroes.
    // A card that is not owned becomes 0.
    for (size_t slot = 0; slot < std::min<size_t>(5, cards.size()); ++slot)
        lineup[slot] = getHeroNetIDWithConfigID(std::atoi(cards[slot].c_str()));
}

void AccountDataManger::setNomalLineUpWithNet(const Cmd::Team& team) {
    // The ids in a team are stored as they come, without the card lookup.
    std::copy_n(team.list().begin(), std::min(5, team.list_size()), m_nomalLineup);
}

std::vector<std::string> AccountDataManger::getNomalLineupVector() { return lineupTexts(m_nomalLineup); }
std::vector<std::string> AccountDataManger::getFightLineupVector() { return lineupTexts(m_fightLineup); }
void AccountDataManger::setNomalLineup(const std::vector<std::string>& cards) { setLineup(m_nomalLineup, cards); }
void AccountDataManger::setFightLineup(const std::vector<std::string>& cards) { setLineup(m_fightLineup, cards); }
void AccountDataManger::setZhenZhanLineup(const std::vector<std::string>& cards) { setLineup(m_zhenZhanLineup, cards); }
