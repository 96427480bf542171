#pragma once

#include "screens/shop/UIMarketBase.h"
#include "ui/Screen.h"

// Asks whether to buy one offer of a shop: add(UIMarketOK::create(index, this), 100).
class UIMarketOK : public Screen<UIMarketOK> {
public:
    explicit UIMarketOK(int index = 0, UIMarketBase* shop = nullptr) : m_shop(shop) { m_number = index; }
    bool init() override;

private:
    void initItemUIFromWith(int id);
    void initEquipUIForWith(int id);
    void showPrice(const MarketScelData_ST& offer);
    void buy();

    Link<UIMarketBase> m_shop;
    int m_offerId = 0;  // the one that is shown
};
