#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Diamonds for money. A press on an offer hands an order to the channel SDK; what was paid comes as a push to the city.
class UIRecharge : public Screen<UIRecharge>, public ServerTalk {
public:
    bool init() override;
    void onEnter() override;
    void load() override;
    void refreshUI() override { initView(); }

private:
    void initView();
    void initListView();
    static void pay(int offerId);

    Copies m_offers;
    std::map<int, int> m_bought;  // how often, by offer
};
