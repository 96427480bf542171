#pragma once

#include "screens/shop/UIMarketBase.h"
#include "ui/UITips.h"

// Asks whether to pay for a new list of offers. The shop writes the line that names the price.
class UIMarketRefresh : public Screen<UIMarketRefresh, LineQuestion> {
public:
    explicit UIMarketRefresh(MixedLine* line, UIMarketBase* shop = nullptr) : Screen(line), m_shop(shop) {}
    static BaseUILayer* createFromManger(Object* conf) { return again<UIMarketRefresh>(conf); }

private:
    void confirmed() override {
        if (m_shop) m_shop->Refresh();
    }
    Link<UIMarketBase> m_shop;
};
