/*
 * Asks the server to turn a stack of fragments into a piece of equipment and shows what came back.
 * The recipe is read once at opening and leaves its price in m_price, which the press then
 * compares with the player's gold. The reply swaps the question panel for the result panel in the
 * same layout.
 */
#include "screens/items/UIItemCompose.h"

#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "config/rules/Items.h"
#include "screens/dialogs/UIPrompt.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIItemCompose::init() {
    if (!openLayout("ItemCompose", {.popsIn = true, .comesBack = false})) return false;
    closeOn("buttonClose", closeSound);
    closeOn("Button_qx", clickSound);
    closeOn("Button_qd_1", clickSound);
    press("Button_qd", [this] { combine(); });
    reply<Cmd::BuItem>(CP_COMBINE_ITEM, "buItem : %s\n", [this](const Cmd::BuItem& reply) { combined(reply); });
    initComposeInfo();
    return true;
}

void UIItemCompose::initComposeInfo() {
    const int fragment = account().getItemDataWithIntID(m_number).m_configId;
    const auto recipe = rules::recipeOf(tables().getConfigtab_item_base_sysDataST(fragment));
    // Without a recipe the texts of the layout stay and m_price remains 0.
    if (!recipe.needed) return;
    m_price = recipe.gold;
    const auto piece = tables().getConfigtab_equipbase_sysDataST(recipe.makes);
    Widget& icon = at("Image_42_0_0");
    icon.setPicture(piece.equip_icon);
    icon.at("Image_43").setPicture(TableTypeUtil::getQualityFrameForGood(piece.equip_quality));
    icon.tag = piece.id;
    tipOn(icon);
    UtilForText::writeInPlaceOf(at("text2"), words(10128) + std::to_string(m_price), "icon_goldstar.png",
                                words(10206) + piece.equip_name + words(10133));
}

void UIItemCompose::combine() {
    // With 500 gold and a price of 800, the coin dialog opens and no request goes out.
    if (account().m_gold < m_price) return add(UIPrompt::create_coin(), 2000);
    Cmd::CombineItem_Request request;
    request.set_tid(m_number);
    request.set_type(0);
    ask(CP_COMBINE_ITEM, request);
}

void UIItemCompose::combined(const Cmd::BuItem& reply) {
    std::string made;
    // Entries below the equipment range are passed over; of several pieces the last gives the
    // name.
    for (const Cmd::Item& item : reply.list())
        if (item.tid() >= rules::firstEquipment) made = tables().getConfigtab_equipbase_sysDataST(item.tid()).equip_name;
    at("text2_1").setText(words(10207) + made);
    at("Panel_19").visible = false;
    at("Panel_20").visible = true;
}
