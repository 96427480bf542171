/*
 * Fits the common shop screen to two currencies: the kind given at creation decides the title, the
 * picture and which of the account's balances is shown.
 */
#include "screens/pve/UIDevilExchange.h"

#include "state/Shorthand.h"

bool UIDevilExchange::init() {
    if (!openLayout("DevilExchange", {.uiopen = false})) return false;
    closeOn("Button_2_0", backSound);
    press("Button_sx_0", [this] { askToRefresh(); });
    if (m_kind == ArenaExchange) {
        // The layout serves the tower as it is; only the arena kind changes it.
        at("title").setText(words(10369));
        at("Image_33_0").setPicture("icon_goldwar.png");
    }
    openShop("Button_23_0");
    showMoney();
    load();
    return true;
}

void UIDevilExchange::showTime(const std::string& time) { at("Label_0").setText(words(10063) + time); }

void UIDevilExchange::showMoney() {
    at("item_red_num").setText(m_kind == ArenaExchange ? account().m_honor : account().m_towerCoin);
}
