#include "screens/shop/UIMarketBuy.h"

#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "state/Shorthand.h"

bool UIMarketBuy::init() {
    if (!openLayout("MarketBuy", {.comesBack = false})) return false;
    closeOn("btn_close", noSound);
    closeOn("btn_canle", noSound);
    press("btn_ok", [this] {
        if (m_shop) m_shop->buyItem(m_number);
        close();
    }, noSound);
    const MarketScelData_ST* const offer = m_shop ? m_shop->getGoodWithTag(m_number) : nullptr;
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
