/*
 * Fills a purchase dialog from one offer of the shop and hands the purchase back to that shop.
 * init finds the offer by its number, remembers its offerId and picks the item or the equipment
 * table for the texts; showPrice then settles whether the buy button can be pressed. The press
 * leads to buy, which looks the offer up again, since the dialog keeps only the number and the id.
 */
#include "screens/shop/UIMarketOK.h"

#include "app/TableTypeUtil.h"
#include "app/UtilShader.h"
#include "config/rules/Prices.h"
#include "config/StrSplit.h"
#include "state/Purse.h"
#include "state/Shorthand.h"

bool UIMarketOK::init() {
    if (!openLayout("shichang02")) return false;
    closeOn("btn_close_0", closeSound);
    closeOn("btn_qhs_0", clickSound);
    press("btn_sell_0", [this] { buy(); });
    at("text1_0_0_0").setText(words(10219));

    const MarketScelData_ST* const offer = m_shop ? m_shop->getGoodWithTag(m_number) : nullptr;
    if (!offer) return true;
    m_offerId = offer->offerId;
    // The id alone chooses the table: 300000 is still read as an item, 300001 as equipment.
    offer->itemId < 300001 ? initItemUIFromWith(offer->itemId) : initEquipUIForWith(offer->itemId);
    at("text_count_0").setText(offer->count);
    showPrice(*offer);
    return true;
}

void UIMarketOK::showPrice(const MarketScelData_ST& offer) {
    const int price = rules::charged(offer.price, offer.isHalf);
    at("text_number_0").setText(price);

    const int type = offer.currencyType;
    if (type < 0 || type > 4) return;
    at("Image_mtype_0").setPicture(currencyPictures[type]);
    // At a price of 100, a purse of 100 gold counts as 99 and fails, while 101 is enough. The
    // other currencies may be spent down to zero.
    if (*purse(type) - (type == 0 ? 1 : 0) >= price) return;  // of gold, one coin must remain
    at("text_number_0").colour = red;
    at("btn_sell_0").enabled = false;
    UtilShader::addWigetGray(&at("btn_sell_0"));
}

void UIMarketOK::initItemUIFromWith(int id) {
    const auto item = tables().getConfigtab_item_base_sysDataST(id);
    at("text_name_0").setText(item.item_name);
    at("btn_fram").setPicture(TableTypeUtil::getQualityFrameForGood(item.item_quality));
    at("btn_fram").add(TableTypeUtil::getChipImage(id));
    at("Image_icon").setPicture(item.item_icon);
    at("text_story_0").setText(item.item_desc);
    for (const char* unused : {"text_item1_0", "text_item1_val_0", "text_item2_0", "text_item2_val_0"}) at(unused).visible = false;
}

void UIMarketOK::initEquipUIForWith(int id) {
    const auto piece = tables().getConfigtab_equipbase_sysDataST(id);
    at("text_name_0").setText(piece.equip_name);
    at("btn_fram").setPicture(TableTypeUtil::getQualityFrameForGood(piece.equip_quality));
    at("Image_icon").setPicture(piece.equip_icon);
    std::vector<std::string> story;
    StrSplit::split(piece.equip_description, "\\n", story);  // the two characters, as the table writes a line's end
    at("text_story_0").setText(story.empty() ? "" : story.size() == 2 ? story[0] + ":" + story[1] : story[0]);

    const auto kinds = StrSplit::split(piece.equip_attribute, ";");
    const auto show = [&](const std::string& kind, const char* label, const char* value) {
        const int attribute = std::atoi(kind.c_str());
        double sum = 0;
        // The parts are added as fractions and cut only at the end: 1.6 and 1.6 show 3, where
        // cutting each one first would give 2.
        for (const std::string& part : TableTypeUtil::getEquipAttriVal(attribute, id)) sum += std::atof(part.c_str());
        at(label).setText(TableTypeUtil::getEquipType(attribute));
        at(value).setText(int(sum));
    };
    // A single attribute goes to the item2 row; the item1 row is used only for a second one.
    const bool hasTwo = kinds.size() > 1;
    at("text_item1_0").visible = at("text_item1_val_0").visible = hasTwo;
    at("text_item2_0").visible = at("text_item2_val_0").visible = !kinds.empty();
    if (!kinds.empty()) show(kinds[0], "text_item2_0", "text_item2_val_0");
    if (hasTwo) show(kinds[1], "text_item1_0", "text_item1_val_0");
}

void UIMarketOK::buy() {
    const MarketScelData_ST* const offer = m_shop ? m_shop->getGoodWithTag(m_number) : nullptr;
    // The number is just a place in the list, so the id must match too, or the player would pay
    // for whatever has taken that place.
    if (offer && offer->offerId == m_offerId) m_shop->buyItem(m_number);  // the list may be a new one by now
    close();
}
