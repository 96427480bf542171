#pragma once

#include "ui/Screen.h"

// What each VIP level allows, one page for each.
class UIVIPPanle : public Screen<UIVIPPanle> {
public:
    static constexpr int highestLevel = 15;
    // The bar "bar_exp" and the text "vip_exp" of a screen: how far the player is on the way to the next level.
    static void setVipRateProgressBar(Widget& screen);

    bool init() override;
    void refreshUI() override;

private:
    void initPageViewPageView_vipDetail();
    void turnTo(int level);
    void showPageViewParent(int level);
    int m_page = 0;  // the one to which the pages turn
};
