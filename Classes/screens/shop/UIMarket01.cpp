/*
 * Switches one screen between two stocks by changing m_kind, while the base class does the
 * loading, drawing and buying. It adds the VIP test before a black market purchase, the half price
 * mark, the end time and a notice after buying.
 */
#include "screens/shop/UIMarket01.h"

#include "screens/shop/UISellitems.h"
#include "state/ActiveManage.h"
#include "state/Shorthand.h"

bool UIMarket01::init() {
    if (!openLayout("Market01", {.comesBack = false, .uiopen = false})) return false;
    closeOn("Button_back_0_1_2_0", backSound);
    press("Button_sj", [this] { goToShop(NormalMarket); });
    press("Button_hs", [this] { goToShop(BlackMarket); });
    press("Button_sx", [this] { askToRefresh(); });
    at("Button_sj").enabled = false;
    openShop("Button_23");
    showOffers();
    if (UISellitems::hasAny()) after(0.1f, [this] { add(UISellitems::create()); });
    return true;
}

void UIMarket01::goToShop(ShopKind shop) {
    log("%s", words(shop == NormalMarket ? 80026 : 80027));
    // Has to change before load, which sends m_kind. The old cells stay meanwhile, and isBusy
    // holds back touches on them while the request is pending.
    m_kind = shop;
    load();
    for (const auto& [tab, kind] : {std::pair("Button_sj", NormalMarket), {"Button_hs", BlackMarket}}) {
        at(tab).setPicture(kind == shop ? "button_23.png" : "button_24.png");
        at(tab).enabled = kind != shop;
    }
}

// Only some VIP levels may buy on the black market; others hear which is the next that may.
void UIMarket01::askToBuy(int index) {
    const auto mayBuy = [](int vip) { return vipRow(vip).black_market; };
    int vip = account().getUserVipLevel();
    if (m_kind == NormalMarket || mayBuy(vip)) return ShopScreen::askToBuy(index);
    // From VIP 3, with the market open from 8, this ends at 8. The count bounds the search, so
    // mayBuy is not asked about a level beyond it.
    do ++vip;
    while (vip < tables().vip_sys.count() && !mayBuy(vip));
    toast("VIP" + std::to_string(vip) + words(10014));
}

bool UIMarket01::isHalfPrice() const { return ActiveManage::shareActiveManage()->IsHaveMarketHalf(); }

void UIMarket01::showTime(const std::string& time) { at("Label").setText(words(10216) + time); }

void UIMarket01::showBought() {
    // A copy, so the layout's panel is unchanged for the next purchase. It hangs on the screen,
    // not on the layout, hence the shift by the layout's position.
    Widget& notice = at("Panel_gm").copy();
    notice.visible = true;
    notice.position.x += m_layout->position.x;
    notice.run(delay(1), opacityTo(0, 2), leaveParent());
    add(notice, 10);
}
