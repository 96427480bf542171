#pragma once

#include "config/rules/Prices.h"
#include "screens/shop/UIMarketBase.h"
#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

enum ShopKind : int { NormalMarket, BlackMarket, ArenaExchange, TowerExchange };  // as the server counts them

// Offers in three columns, each sold once, and a new list of them for a price that rises with every second one. A shop
// opens its layout and says which widget is the pattern of the offers; it stands where the first one will:
//
//     bool UICompExchange::init() {
//         if (!openLayout("CompExchange")) return false;
//         closeOn("Button_back_0_1_2_0", backSound);
//         press("Button_sx", [this] { askToRefresh(); });
//         openShop("Button_23");
//         load();
//         return true;
//     }
//
// The pattern has "Label_name", "yongxiong_01" with "Image_15" and "Label_16_0", "Image_33", "Label_price", "Image_gm".
class ShopScreen : public LayoutScreen, public ServerTalk, public UIMarketBase {
public:
    void onWidgetTouchBeigen(Widget& sender) override;
    void onWidgetTouchEnd(Widget& sender) override;
    MarketScelData_ST* getGoodWithTag(int index) override;
    void buyItem(int index) override;
    void Refresh() override;
    void unanswered(int command) override;
    void load() override;   // the offers

protected:
    explicit ShopScreen(ShopKind kind) : m_kind(kind) {}

    void openShop(std::string_view pattern);
    void showOffers();      // those that the player's state holds
    void askToRefresh();

    // What a shop may do in its own way.
    virtual void askToBuy(int index);
    virtual bool isHalfPrice() const { return false; }
    virtual void showTime(const std::string&) {}  // "21:00", until when the offers stand
    virtual void showMoney() {}                   // after everything that may have changed it
    virtual void showBought() {}

    ShopKind m_kind;

private:
    const MarketData_ST& stock() const;
    void initMarketData();
    void setMarket();
    static void fill(Widget& cell, const MarketScelData_ST& offer);
    bool isBusy();

    std::vector<MarketScelData_ST> m_offers;
    Copies m_cells;
    Hold<Node> m_counter;  // where the cells lie
    rules::Price m_refreshCost;
};
