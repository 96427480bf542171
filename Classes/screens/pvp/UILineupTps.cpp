/*
 * Fills a tip with another player's name, level and hero cards. After making it, the caller picks
 * the source with initArenaCampView or initPrisonCampView, and both end in show.
 */
#include "screens/pvp/UILineupTps.h"

#include "screens/pvp/Opponents.h"
#include "state/Shorthand.h"

bool UILineupTps::init() {
    if (!openLayout("LineupTps", {.darkens = false, .comesBack = false})) return false;
    m_layout->position = {};
    as<Panel>(m_layout)->clips = false;  // it hangs below its origin
    m_cards.takePattern(at("Button_tx"));
    return true;
}

void UILineupTps::initArenaCampView() {
    const auto& opponents = account().m_arenaOpponents;
    // An index that does not fit the stored list leaves the tip as init made it.
    if (m_number < 0 || m_number >= int(opponents.size())) return;
    const ArenaOpponentST& opponent = opponents[size_t(m_number)];
    show(opponent.m_roleName, opponent.m_level, opponent.m_heroList);
}

void UILineupTps::initPrisonCampView() {
    const PrisonRoleData_ST target = account().getPrisonData().m_target;
    show(target.m_roleName, target.m_level, target.m_heroList);
}

void UILineupTps::show(const std::string& name, int level, const std::vector<AccountHero_ST>& heroes) {
    at("text2_3_1").setText(name);
    at("text1_4_1_2").setText(std::to_string(level) + words(10033));
    showHeroCards(m_cards, *m_layout, heroes);
}
