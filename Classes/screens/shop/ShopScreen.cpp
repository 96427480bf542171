/*
 * Runs a shop from the account's stock of its kind. The answers to a load, a purchase and a
 * refresh lead to showOffers, which rebuilds m_offers from the account and the market table, and
 * then the cells from m_offers. A cell's tag is its index there, and the purchase dialog hands
 * this index back to buyItem. While a request is pending, isBusy holds back touches. openShop has
 * to run before the first showOffers, as it supplies the counter and the pattern.
 */
#include "screens/shop/ShopScreen.h"

#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "engine/clock.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/shop/UIMarketOK.h"
#include "screens/shop/UIMarketRefresh.h"
#include "state/Purse.h"
#include "state/Shorthand.h"

using namespace client_protocol;

namespace {

constexpr int places = 9;  // where nothing scrolls
constexpr Within busy{1};

struct Kind {
    MarketData_ST AccountDataManger::*stock;
    int before, after;             // texts around the price
    int tooPoor;                   // text; 0: the dialog of diamonds
};
using Account = AccountDataManger;
// Indexed by ShopKind, so the rows must keep the order of that enum.
const Kind kinds[] = {
    {&Account::m_nomalMarket, 10128, 10217, 0},
    {&Account::m_blackMarket, 10128, 10217, 0},
    {&Account::m_arenaShop, 10038, 10039, 10041},
    {&Account::m_devilShop, 10038, 10039, 10064},
};

// For the log: a press and a release that came too early, and that the shop is free again.
struct Waits { int press, release, over; };
Waits waitsOf(ShopKind kind) { return kind <= BlackMarket ? Waits{80024, 80025, 80028} : Waits{80018, 80019, 80020}; }

}  // namespace

// A currency outside 0 to 4 gets an empty picture name instead of reading past the table.
MixedLine* priceLine(const std::string& before, int currency, const std::string& after) {
    const auto text = [](const std::string& words) { return RichTextDat_ST{.text = words, .fontSize = 35, .font = "mnjzy1.ttf"}; };
    auto& coin = make<Image>(currency >= 0 && currency < 5 ? currencyPictures[currency] : "");
    coin.setSize({41, 41});
    return UtilForText::createRichTextWithText({text(before), {.kind = RichTextDat_ST::Custom, .node = coin}, text(after)});
}

const MarketData_ST& ShopScreen::stock() const { return account().*kinds[m_kind].stock; }

void ShopScreen::openShop(std::string_view pattern) {
    Widget& cell = at(pattern);
    m_counter = cell.parent();
    cell.name = "item";
    // Set on the pattern before it is copied, so one handler serves the cells and tells them apart
    // by tag.
    press(cell, [this](Widget& offer) { askToBuy(offer.tag); });
    m_cells.takePattern(cell);

    reply<Cmd::Market>(CP_LOAD_MARKET, "market debugstr CP_LOAD_MARKET is:\n%s", [this](const auto&) { showOffers(); });
    reply<Cmd::BuItem>(CP_BUY_MARKET, "market bug item:%s", [this](const Cmd::BuItem&) {
        showOffers();
        showBought();
    });
    reply<Cmd::RefeshMarket_Response>(CP_REFRESH_MARKET, "market RefeshMarket_Response debugstr is:\n%s",
                                      [this](const auto&) { showOffers(); });
}

void ShopScreen::load() { ask(CP_LOAD_MARKET, m_kind, busy); }

// --- the offers

void ShopScreen::showOffers() {
    initMarketData();
    setMarket();
    showMoney();
}

void ShopScreen::initMarketData() {
    m_offers.clear();
    for (const MarketItemData_ST& goods : stock().m_goods) {
        // The stock supplies the row's id and whether it is sold; item, price, currency and count
        // come from the table.
        const auto row = tables().getConfigtab_market_database_sysDataST(goods.m_configId);
        m_offers.push_back({goods.m_configId, row.item_id, row.item_price, goods.m_sold, row.currency_type, row.item_numbers,
                            isHalfPrice()});
    }
}

void ShopScreen::setMarket() {
    const Date until = Clock::local(stock().m_time);
    showTime(formatted("%02d:%02d", until.hour, until.minute));

    m_cells.clear();
    // Without a scroll area there is room for three rows of three. A longer list is logged and
    // leaves the counter empty, as the old cells are gone already.
    if (!as<ScrollArea>(m_counter) && m_offers.size() > places) return log("%d offers for %d places", m_offers.size(), places);
    m_cells.fill(*m_counter, m_offers, [](Widget& cell, const MarketScelData_ST& offer, int i) {
        cell.tag = i;
        fill(cell, offer);
    });
    m_cells.placeInRows(3, {30, 20});
}

void ShopScreen::fill(Widget& cell, const MarketScelData_ST& offer) {
    if (offer.currencyType >= 0 && offer.currencyType < 5) cell.at("Image_33").setPicture(currencyPictures[offer.currencyType]);
    cell.at("Label_price").setText(offer.price);
    cell.at("Label_16_0").setText(offer.count);

    const int type = TableTypeUtil::getTableTypeWithID(offer.itemId);
    // Goods of other types show no name.
    cell.at("Label_name").setText(type == TypeItem || type == TypeEquipment ? TableTypeUtil::getItemNameWithID(offer.itemId) : "");
    TableTypeUtil::showGoods(cell.at("yongxiong_01"), cell.at("Image_15"), offer.itemId);
    cell.enabled = !offer.soldOut;
    cell.at("Image_gm").visible = offer.soldOut;
    // A layout may do without this mark, hence find and the test for null.
    if (Widget* const halfPrice = cell.find("Image_37")) halfPrice->visible = offer.isHalf && !offer.soldOut;
}

// --- buying

MarketScelData_ST* ShopScreen::getGoodWithTag(int index) {
    // The pointer leads into m_offers, which the next showOffers rebuilds, so keep the index and
    // not the pointer.
    return index >= 0 && index < int(m_offers.size()) ? &m_offers[size_t(index)] : nullptr;
}

void ShopScreen::askToBuy(int index) { add(UIMarketOK::create(index, this), 100); }

void ShopScreen::buyItem(int index) {
    // Looked up anew, since the list may have changed while the dialog was open: an index past its
    // end or a sold offer sends nothing.
    const MarketScelData_ST* const offer = getGoodWithTag(index);
    if (offer && !offer->soldOut) ask(CP_BUY_MARKET, offer->offerId, busy);
}

// --- new offers

void ShopScreen::askToRefresh() {
    if (m_offers.empty()) return load();  // the first list costs nothing; its answer was lost
    const Kind& kind = kinds[m_kind];
    // Kept so that Refresh tests the same price that the dialog showed.
    m_refreshCost = rules::refreshPrice(m_kind, stock().m_refresh);
    const std::string before = words(kind.before) + std::to_string(m_refreshCost.amount);
    add(UIMarketRefresh::create(priceLine(before, m_refreshCost.currency, words(kind.after)), this));
}

void ShopScreen::Refresh() {
    const Kind& kind = kinds[m_kind];
    // An exact amount is enough: 50 in the purse pays a price of 50. With less, the two exchanges
    // show their own text and the two markets the diamond dialog.
    if (*purse(m_refreshCost.currency) >= m_refreshCost.amount) ask(CP_REFRESH_MARKET, m_kind, busy);
    else if (kind.tooPoor) toast(words(kind.tooPoor));
    else add(UIPrompt::create_diamond());
}

// --- one request at a time

bool ShopScreen::isBusy() {
    const bool loads = m_kind <= BlackMarket && isWaitingFor(CP_LOAD_MARKET);  // an exchange can be left meanwhile
    return loads || isWaitingFor(CP_BUY_MARKET) || isWaitingFor(CP_REFRESH_MARKET);
}

void ShopScreen::onWidgetTouchBeigen(Widget& sender) {
    if (isBusy()) log("%s", words(waitsOf(m_kind).press));
    else LayoutScreen::onWidgetTouchBeigen(sender);
}

void ShopScreen::onWidgetTouchEnd(Widget& sender) {
    if (isBusy()) log("%s", words(waitsOf(m_kind).release));
    else LayoutScreen::onWidgetTouchEnd(sender);
}

void ShopScreen::unanswered(int) {
    log("%s", words(waitsOf(m_kind).over));
    // No answer has redrawn the cells, so they are built again from the stored state.
    showOffers();
}
