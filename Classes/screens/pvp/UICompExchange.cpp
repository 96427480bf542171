/*
 * Fits the common shop screen to the arena's layout: init binds the buttons and starts loading,
 * and the overrides write time and honour into this layout's labels.
 */
#include "screens/pvp/UICompExchange.h"

#include "screens/pvp/UICompetitive.h"
#include "state/Shorthand.h"

bool UICompExchange::init() {
    if (!openLayout("CompExchange")) return false;
    closeOn("Button_back_0_1_2_0", backSound);
    press("Button_sx", [this] { askToRefresh(); });
    press("Button_hs", [this] { goToArena(); });
    openShop("Button_23");
    showMoney();
    load();
    return true;
}

void UICompExchange::showTime(const std::string& time) { at("Label_refresh").setText(words(10040) + time); }

void UICompExchange::showMoney() { at("Label_pvpnum").setText(account().m_honor); }

void UICompExchange::goToArena() {
    // If the arena is the parent, closing is enough to return to it.
    if (parent() && !as<UICompetitive>(parent())) parent()->add(UICompetitive::create(), 2000);
    close();
}
