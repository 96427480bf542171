/*
 * Confirms a fight: it shows the opponent's name, level and hero cards, and on btn_ok hands
 * m_number to the arena screen and closes.
 */
#include "screens/pvp/UItiaozhanqueren.h"

#include "screens/pvp/Opponents.h"
#include "screens/pvp/UICompetitive.h"
#include "state/Shorthand.h"

bool UItiaozhanqueren::init() {
    const auto& opponents = account().m_arenaOpponents;
    // Tested before the number indexes the list; a bad one keeps the dialog from opening.
    if (m_number < 0 || m_number >= int(opponents.size())) return false;
    if (!openLayout("tiaozhanqueren", {.uiopen = false, .uiclose = false})) return false;
    closeOn("btn_canel", clickSound);
    closeOn("buttonClose_0_0_0", backSound);
    press("btn_ok", [this] {
        // Under another kind of parent the button just closes the dialog.
        if (auto* arena = as<UICompetitive>(parent())) arena->onStartChoose(m_number);
        close();
    });

    const ArenaOpponentST& opponent = opponents[size_t(m_number)];
    at("text1_1_0").setText(opponent.m_roleName);
    at("txt_clip_0").setText(opponent.m_level);
    m_cards.takePattern(at("Button_tx_0_1"));
    showHeroCards(m_cards, *m_layout, opponent.m_heroList);
    return true;
}
