#pragma once

#include "screens/shop/ShopScreen.h"

// The normal market, and the black market for players of a VIP level that has it.
class UIMarket01 : public Screen<UIMarket01, ShopScreen> {
public:
    UIMarket01() : Screen(NormalMarket) {}
    bool init() override;

private:
    void askToBuy(int index) override;
    bool isHalfPrice() const override;
    void showTime(const std::string& time) override;
    void showBought() override;
    void goToShop(ShopKind shop);
};
