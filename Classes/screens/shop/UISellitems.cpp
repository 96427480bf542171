/*
 * Shows the player's treasures with their total worth in gold and sells them all in one request.
 * owned is the single source for the list, the request and hasAny, so the three agree on what
 * counts as a treasure. The screen closes when the server has answered the sale, not on the press.
 */
#include "screens/shop/UISellitems.h"

#include "app/TableTypeUtil.h"
#include "engine/stage.h"
#include "state/Shorthand.h"
#include "ui/UIShowMsg.h"

using namespace client_protocol;

namespace {

// The treasures that the player owns.
std::vector<SimpleItemData_ST> owned() {
    // A treasure with a count of 0 is left out, so an empty result means that there is nothing to
    // sell.
    std::vector<SimpleItemData_ST> found;
    for (const int id : {100104, 100105, 100106})
        if (const int count = account().getItemDataWithIntID(id).m_count) found.push_back({id, count});
    return found;
}

}  // namespace

bool UISellitems::hasAny() { return !owned().empty(); }

bool UISellitems::init() {
    if (!openLayout("Sellitems", {.uiopen = false, .uiclose = false})) return false;
    closeOn("buttonClose", closeSound);
    closeOn("Button_qx", clickSound);
    press("Button_cs", [this] { sell(); });
    m_items.takePattern(at("Image_equip"));
    initListView();
    reply<Cmd::BuItem>(CP_SELL_ITEM, "client_protocol::CP_SELL_ITEM :\n %s", [this](const Cmd::BuItem&) {
        Stage::add(UIShowMsg::showMsg(words(10312), 1.5f), 2000);
        close();
    });
    return true;
}

void UISellitems::initListView() {
    long long total = 0;
    // refreshUI comes here again, and without the clearing each refresh would add the same rows
    // once more.
    m_items.clear();
    for (const auto& [id, count] : owned()) total += AddItems(id, count);
    at("text3").setText(total);
}

long long UISellitems::AddItems(int id, int count) {
    const auto row = tables().getConfigtab_item_base_sysDataST(id);
    Widget& item = m_items.addTo(at("ListView_equip"));
    item.setPicture(row.item_icon);
    item.at("Image_qua").setPicture(TableTypeUtil::getQualityFrameForGood(row.item_quality));
    item.at("Label_num").setText(count);
    // The factor 1ll makes the product 64 bits wide: 50000 pieces at 50000 gold are 2500000000,
    // more than an int holds.
    return 1ll * count * row.sell_gold_price;
}

void UISellitems::sell() {
    Cmd::SellItem_Request request;
    // The counts are read at the press and not taken from the rows on the screen.
    for (const auto& [id, count] : owned()) {
        Cmd::SimpleItem& item = *request.add_list();
        item.set_tid(id);
        item.set_num(count);
    }
    ask(CP_SELL_ITEM, request);
}
