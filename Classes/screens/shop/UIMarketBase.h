#pragma once

#include "engine/mixed_line.h"

// What money looks like, by the numbers of state/Purse.h.
inline constexpr const char* currencyPictures[] = {"icon_goldstar.png", "icon_gem1.png", "icon_goldwar.png", "icon_gemred.png",
                                                   "icon_copper.png"};
engine::MixedLine* priceLine(const std::string& before, int currency, const std::string& after);  // with its picture between

// One offer of a shop.
struct MarketScelData_ST {
    int offerId = 0;       // its row of tab_market_database_sys; a purchase names it
    int itemId = 0;
    int price = 0;         // the whole, also when it is halved
    bool soldOut = false;
    int currencyType = 0;
    int count = 0;         // pieces in the offer
    bool isHalf = false;
};

// A shop, as its purchase and refresh dialogs see it. Those that sell in a grid of cells derive from ShopScreen.
class UIMarketBase {
public:
    virtual MarketScelData_ST* getGoodWithTag(int index) = 0;  // null when the list has none there
    virtual void buyItem(int index) = 0;
    virtual void Refresh() = 0;                                // pays for a new list of offers

protected:
    ~UIMarketBase() = default;
};
