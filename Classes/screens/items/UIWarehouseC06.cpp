/*
 * Asks for confirmation before one stack or piece is sold, and closes when the server has
 * answered. A count below 1 marks a piece of equipment; question() and sell() both rely on that
 * convention.
 */
#include "screens/items/UIWarehouseC06.h"

#include "app/UtilForText.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

bool UIWarehouseC06::init() {
    if (!openLayout("WarehouseC06", {.uiopen = false})) return false;
    closeOn("btn_canel", clickSound);
    press("btn_ok", [this] { sell(); });
    UtilForText::writeInPlaceOf(at("text_muxtxt"), question(), "icon_goldstar.png", words(10133));
    reply<Cmd::BuItem>(CP_SELL_ITEM, "------- client_protocol::CP_SELL_ITEM:\n %s", [this](const auto&) {
        close();
    });
    return true;
}

std::string UIWarehouseC06::question() const {
    const int id = account().getItemDataWithIntID(m_itemId).m_configId;
    // Equipment is looked up in its own table and priced singly, without a count in the sentence.
    if (m_count < 1) {
        const auto piece = tables().getConfigtab_equipbase_sysDataST(id);
        return words(10367) + piece.equip_name + words(10368) + std::to_string(piece.equip_sell_price);
    }
    const auto item = tables().getConfigtab_item_base_sysDataST(id);
    // Multiplied as 64 bits, since price times count may exceed an int.
    return words(103661) + std::to_string(m_count) + words(103662) + item.item_name + words(103663) +
           std::to_string(1ll * item.sell_gold_price * m_count);
}

void UIWarehouseC06::sell() {
    Cmd::SellItem_Request request;
    Cmd::SimpleItem& item = *request.add_list();
    item.set_tid(m_itemId);
    // The count of 0 that marks equipment goes out as 1.
    item.set_num(std::max(1, m_count));
    ask(CP_SELL_ITEM, request);
}
