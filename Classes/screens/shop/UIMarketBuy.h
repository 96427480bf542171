#pragma once

#include "screens/shop/UIMarketBase.h"
#include "ui/Screen.h"

// One offer of a shop in a single line, with the tip of the item.
class UIMarketBuy : public Screen<UIMarketBuy> {
public:
    explicit UIMarketBuy(UIMarketBase* shop = nullptr, int index = 0) : m_shop(shop) { m_number = index; }
    static BaseUILayer* createFromManger(Object* offer);
    Object* getUIConfData() override;
    bool init() override;

private:
    Link<UIMarketBase> m_shop;
};
