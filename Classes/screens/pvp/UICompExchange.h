#pragma once

#include "screens/shop/ShopScreen.h"

// Goods for honour, which the arena pays.
class UICompExchange : public Screen<UICompExchange, ShopScreen> {
public:
    UICompExchange() : Screen(ArenaExchange) {}
    bool init() override;

private:
    void showTime(const std::string& time) override;
    void showMoney() override;
    void goToArena();
};
