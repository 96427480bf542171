#pragma once

#include "screens/shop/ShopScreen.h"

// Goods for the money of the tower, or for honour.
class UIDevilExchange : public Screen<UIDevilExchange, ShopScreen> {
public:
    explicit UIDevilExchange(int kind = TowerExchange) : Screen(ShopKind(kind)) {}
    static BaseUILayer* createFromManger(Object*) { return create(); }
    bool init() override;

private:
    void showTime(const std::string& time) override;
    void showMoney() override;
};
