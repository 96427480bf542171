/*
 * Lets the player choose how much of each marked stack to sell and sends the choice as one
 * request. The rows are filled by the constructor, before init() builds a list item with a slider
 * for each. A moved slider changes its row, and from the row the item's texts and the total are
 * written again. The reply ends the sell mode of the bag and closes the screen.
 */
#include "screens/items/UIListSell.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "engine/stage.h"
#include "screens/items/UIWarehouse.h"
#include "state/Shorthand.h"
#include "ui/UIShowMsg.h"

#include <algorithm>

using namespace client_protocol;

void UIListSell::initUIData(const std::vector<int>& itemIds) {
    for (const int id : itemIds) {
        const AccountStageProp_ST& item = account().getItemDataWithIntID(id);
        UISellItemData_ST row{id, item.m_configId, item.m_count, item.m_count, 0, std::to_string(item.m_count)};
        row.price = rules::salePrice(row.configId, item.m_level);
        // A level of 0 reads LV1, while the price above is worked out from the level as stored.
        if (row.configId >= rules::firstEquipment) row.label = "LV" + std::to_string(std::max(1, item.m_level));
        m_rows.push_back(row);
    }
}

bool UIListSell::init() {
    if (!openLayout("ListSell", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("btn_close", closeSound);
    closeOn("Button_qx", clickSound);
    press("Button_cs", [this] { sellItemList(); });
    follow("Slider", "sell_listView");
    // Up to four rows do without the scroll bar.
    at("Slider").visible = m_rows.size() > 4;
    m_items.takePattern(at("Image_item"));
    m_items.fill(at("sell_listView"), m_rows, [this](Widget& item, const UISellItemData_ST& row, int i) {
        item.at<Slider>("bar_btn").onSlide = [this, i](Slider& slider) { sliderEvent(i, slider.percent); };
        TableTypeUtil::showGoods(item.at("Image_equip"), item.at("Image_qua"), row.configId);
        updateListItem(item, row);
    });
    showTotal();
    reply<Cmd::BuItem>(CP_SELL_ITEM, "client_protocol::CP_SELL_ITEM :\n %s", [this](const auto&) {
        Stage::add(UIShowMsg::showMsg(words(10209), 1.5f), 2000);
        sold();
    });
    return true;
}

// Some of it may have been sold by an earlier request.
void UIListSell::refreshUI() {
    for (int i = 0; i < m_items.count(); ++i) {
        UISellItemData_ST& row = m_rows[size_t(i)];
        row.owned = account().getItemDataWithIntID(row.itemId).m_count;
        // A choice of 5 drops to 3 when only 3 are left. A row that has run out stays in the list
        // with 0 of 0, so list positions and row indexes keep matching.
        row.chosen = std::min(row.chosen, row.owned);
        updateListItem(m_items[i], row);
    }
    showTotal();
}

void UIListSell::sold() {
    // The cast yields null when the parent is some other screen, and then only this one closes.
    if (auto* const bag = as<UIWarehouse>(parent())) bag->setSelling(false);
    close();
}

void UIListSell::updateListItem(Widget& item, const UISellItemData_ST& row) {
    item.at("item_num").setText("%d/%d", row.chosen, row.owned);
    item.at("sell_num").setText("×%d", row.chosen);
    item.at("sell_gold").setText(1ll * row.chosen * row.price);
    item.at("Label_num").setText(row.label);
    // Whole percents, rounded down: 3 of 7 gives 42. An empty stack gets 0, which avoids a
    // division by zero.
    item.at("bar_btn").percent = row.owned > 0 ? float(100ll * row.chosen / row.owned) : 0;
}

void UIListSell::sliderEvent(int index, float percent) {
    UISellItemData_ST& row = m_rows[size_t(index)];
    // Rounds down to whole goods: half of 3 is 1, and updateListItem() then sets the slider to 33.
    row.chosen = int(double(percent) / 100 * row.owned);
    updateListItem(m_items[index], row);
    showTotal();
}

void UIListSell::showTotal() {
    long long total = 0;
    // Widened before the multiplication, since a large stack times its price may exceed an int.
    for (const UISellItemData_ST& row : m_rows) total += 1ll * row.chosen * row.price;
    at("text_2").setText(total);
}

void UIListSell::sellItemList() {
    if (isWaitingFor(CP_SELL_ITEM)) return;  // a second press would sell as much once more
    Cmd::SellItem_Request request;
    for (const UISellItemData_ST& row : m_rows) {
        if (row.chosen == 0) continue;
        Cmd::SimpleItem& item = *request.add_list();
        item.set_tid(row.itemId);
        item.set_num(row.chosen);
    }
    // With every slider at zero nothing is sent, and the screen ends as after a sale.
    if (request.list_size() > 0) ask(CP_SELL_ITEM, request);
    else sold();
}
