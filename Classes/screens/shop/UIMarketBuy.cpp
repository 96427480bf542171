/*
 * Asks to confirm the purchase of one offer, known by a shop and an index. btn_ok passes the index
 * to the shop's buyItem; getUIConfData packs the same pair into an object from which
 * createFromManger builds the dialog again.
 */
#include "screens/shop/UIMarketBuy.h"

#include "app/TableTypeUtil.h"
#include "state/Shorthand.h"

namespace {

struct Offer : engine::Object {
    Offer(UIMarketBase* shop, int index) : shop(shop), index(index) {}
    const Link<UIMarketBase> shop;
    const int index;
};

}  // namespace

Object* UIMarketBuy::getUIConfData() { return &make<Offer>(m_shop, m_number); }
BaseUILayer* UIMarketBuy::createFromManger(Object* data) {
    // Data of another type gives no dialog.
    const auto* const offer = as<Offer>(data);
    return offer ? create(offer->shop.get(), offer->index) : nullptr;
}

bool UIMarketBuy::init() {
    if (!openLayout("MarketBuy")) return false;
    closeOn("btn_close", noSound);
    closeOn("btn_canle", noSound);
    press("btn_ok", [this] {
        // Tested again here, as the press comes later than init.
        if (m_shop) m_shop->buyItem(m_number);
        close();
    }, noSound);
    const MarketScelData_ST* const offer = m_shop ? m_shop->getGoodWithTag(m_number) : nullptr;
    // Without an offer the dialog still opens, but with icon and frame hidden and no price line.
    at("btn_fram").visible = at("Image_icon").visible = offer;
    if (!offer) return true;

    Widget& frame = at("btn_fram");
    TableTypeUtil::showGoods(at("Image_icon"), frame, offer->itemId);
    frame.tag = offer->offerId;
    tipOn(frame);
    MixedLine& line = *priceLine(words(10038) + std::to_string(offer->price), offer->currencyType,
                                 words(10218) + TableTypeUtil::getItemNameWithID(offer->itemId) + words(10133));
    line.setSize({450, 100});
    line.position = {146, 605};
    m_layout->add(line);
    return true;
}
