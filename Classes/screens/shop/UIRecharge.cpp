/*
 * Lists the offers of the charge table and turns a press on one into an order for the SDK. The
 * list is drawn at once from the table, and drawn again when the server's reply has filled
 * m_bought, because the description of an offer depends on whether it was bought before. The VIP
 * part is filled apart from it, by initView, which refreshUI also calls. A row's tag carries the
 * offer's id from initListView to pay.
 */
#include "screens/shop/UIRecharge.h"

#include "app/U8SDKInterface.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "screens/shop/UIVIPPanle.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIRecharge::init() {
    if (!openLayout("Recharge", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("back", backSound);
    press("btn_vip", [this] {
        Stage::add(UIVIPPanle::create());
        close();
    });
    press("Image_item", [](Widget& offer) { pay(offer.tag); }, noSound);
    m_offers.takePattern(at("Image_item"));
    follow("slider", "list_item");
    reply<Cmd::Purchase_list>(CP_LOAD_PURCHASE, "[CP_LOAD_PURCHASE ] : %s\n", [this](const Cmd::Purchase_list& purchases) {
        // The reply replaces the counts as a whole, and the list is rebuilt only after they are
        // in.
        m_bought.clear();
        for (const Cmd::SimpleItem& offer : purchases.list()) m_bought[offer.tid()] = offer.num();
        initListView();
    });
    initView();
    initListView();
    return true;
}

void UIRecharge::onEnter() {
    Screen::onEnter();
    load();
}

void UIRecharge::load() { ask(CP_LOAD_PURCHASE); }

void UIRecharge::initView() {
    const int level = account().getUserVipLevel();
    // Table rows start at 242001 for level 0, so level 3 reads row 242004. If that row demands 500
    // and the player has 320, 180 are missing.
    const int missing = tables().getConfigtab_vip_sysDataST(242001 + level).charge_demand - account().m_vipExp;
    at("bit_vipleve").setText(level);
    UIVIPPanle::setVipRateProgressBar(*m_layout);
    at("Label_0_2").visible = level < UIVIPPanle::highestLevel;
    at("Label_0_2").setText(words(10304) + std::to_string(missing) + words(10305) + std::to_string(level + 1));
}

void UIRecharge::initListView() {
    m_offers.refill(at("list_item"), tables().charge_database.ids(), [this](Widget& row, int id, int) {
        const auto offer = tables().getConfigtab_charge_databaseDataST(id);
        // An offer that the reply did not name counts as bought 0 times, since the map makes a
        // zero for it. The second description needs both a charge_times of at least 1 and an
        // earlier purchase.
        const bool again = offer.charge_times >= 1 && m_bought[id] >= 1;
        row.tag = id;
        row.at("item_icon").setPicture(offer.charge_icon);
        row.at("item_title").setText(offer.charge_name);
        row.at("item_str").visible = offer.charge_description != "-1";
        row.at("item_str").setText(again ? offer.next_charge_description : offer.charge_description);
        row.at("item_money").setText(std::to_string(offer.rmb_demand) + words(10306));
    });
}

void UIRecharge::pay(int offerId) {
    const auto offer = tables().getConfigtab_charge_databaseDataST(offerId);
    // A row with the id -1 or a price below 1 never becomes an order.
    if (offer.id == -1 || offer.rmb_demand < 1) return;
    U8PayParams& order = *U8PayParams::create();
    order.productId = std::to_string(offerId);
    order.productName = offer.charge_name;
    order.productDesc = "钻石";
    order.price = offer.rmb_demand;
    order.buyNum = order.coinNum = 1;
    order.serverId = std::to_string(Settings::number("key_select_server_id"));
    order.serverName = "服务器";
    order.roleId = account().m_uid;
    order.roleName = account().m_name;
    order.roleLevel = account().getUserLeve();
    order.vip = std::to_string(account().getUserVipLevel());
    U8SDKInterface::getInstance()->pay(&order);
}
