#include "screens/shop/ShopScreen.h"

#include "app/ObjectMassageManger.h"
#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "engine/clock.h"
#include "engine/scroll.h"
#include "screens/shop/UIMarketOK.h"
#include "screens/shop/UIMarketRefresh.h"
#include "ui/Shorthand.h"
#include "ui/UIPrompt.h"

using namespace client_protocol;

namespace {

constexpr int columns = 3, places = 9;

struct Kind {
    MarketData_ST AccountDataManger::*stock;
    void (AccountDataManger::*store)(const Cmd::Market& market);
    int refreshRow;                // of tab_market_refresh_data
    int AccountDataManger::*purse; // pays for new offers,
    const char* coin;
    int before, after;             // texts around the price,
    int tooPoor;                   // and the one for an empty purse; 0: the dialog of diamonds
};
using Account = AccountDataManger;
const Kind kinds[] = {
    {&Account::m_nomalMarket, &Account::initNomalMarketDataFromNet, 241101, &Account::m_diamond, "icon_gem1.png", 10128, 10217, 0},
    {&Account::m_blackMarket, &Account::initBlackMarketDataFromNet, 241101, &Account::m_diamond, "icon_gem1.png", 10128, 10217, 0},
    {&Account::m_arenaShop, &Account::initArenaDataFromNet, 241102, &Account::m_honor, "icon_goldwar.png", 10038, 10039, 10041},
    {&Account::m_devilShop, &Account::initDevilDataFromNet, 241103, &Account::m_towerCoin, "icon_gemred.png", 10038, 10039, 10064},
};

}  // namespace

const MarketData_ST& ShopScreen::stock() const { return account().*kinds[m_kind].stock; }

void ShopScreen::openShop(std::string_view pattern) {
    Widget& cell = at(pattern);
    m_counter = cell.parent();
    m_step = {cell.size().width + 30, cell.size().height + 20};
    cell.name = "item";
    press(cell, [this](Widget& offer) { askToBuy(offer.tag); });
    m_cells.takePattern(cell);

    reply<Cmd::Market>(CP_LOAD_MARKET, "market debugstr CP_LOAD_MARKET is:\n%s", [this](const Cmd::Market& market) { store(market); });
    reply<Cmd::BuItem>(CP_BUY_MARKET, "market bug item:%s", [this](const Cmd::BuItem& item) { bought(item); });
    reply<Cmd::RefeshMarket_Response>(CP_REFRESH_MARKET, "market RefeshMarket_Response debugstr is:\n%s",
                                      [this](const Cmd::RefeshMarket_Response& paid) {
        account().checkMoney(paid.type(), paid.count(), paid.final(), true);
        store(paid.market());
    });
}

void ShopScreen::load() { SocketSend(CP_LOAD_MARKET, m_kind); }

void ShopScreen::store(const Cmd::Market& market) {
    std::invoke(kinds[m_kind].store, account(), market);
    showOffers();
}

// --- the offers

void ShopScreen::showOffers() {
    initMarketData();
    setMarket();
    showMoney();
}

void ShopScreen::initMarketData() {
    m_offers.clear();
    m_bought = -1;
    for (const MarketItemData_ST& goods : stock().m_goods) {
        const auto row = tables().getConfigtab_market_database_sysDataST(goods.m_configId);
        m_offers.push_back({goods.m_configId, row.item_id, row.item_price, goods.m_sold, row.currency_type, row.item_numbers,
                            priceFactor()});
    }
}

void ShopScreen::setMarket() {
    const Date until = Clock::local(stock().m_time);
    showTime(formatted("%02d:%02d", until.hour, until.minute));

    m_cells.clear();
    Point first = m_cells.pattern().position;
    const int count = int(m_offers.size()), rows = (count + columns - 1) / columns;
    if (auto* const list = as<ScrollArea>(m_counter)) {
        list->setInnerSize({list->size().width, m_step.height * float(rows)});
        first.y += list->innerSize().height - list->size().height;
    } else if (count > places) {
        return log("%d offers for %d places", count, places);
    }
    for (int i = 0; i < count; ++i) {
        Widget& cell = m_cells.addTo(*m_counter);
        cell.position = first + Point{float(i % columns) * m_step.width, -float(i / columns) * m_step.height};
        cell.tag = i;
        fill(cell, m_offers[size_t(i)]);
        showSold(cell, m_offers[size_t(i)]);
    }
}

void ShopScreen::fill(Widget& cell, const MarketScelData_ST& offer) {
    if (offer.currencyType >= 0 && offer.currencyType < 5) cell.at("Image_33").setPicture(currencyPictures[offer.currencyType]);
    cell.at("Label_price").setText(offer.price);
    cell.at("Label_16_0").setText(offer.count);

    const int type = TableTypeUtil::getTableTypeWithID(offer.itemId);
    const bool isGoods = type == TypeItem || type == TypeEquipment;
    const auto [icon, quality] = TableTypeUtil::getIconNameWithID(offer.itemId);
    cell.at("Label_name").setText(isGoods ? TableTypeUtil::getItemNameWithID(offer.itemId) : "");
    cell.at("yongxiong_01").setPicture(icon);
    cell.at("Image_15").setPicture(TableTypeUtil::getQualityFrameForGood(isGoods ? quality : 0));
    cell.at("Image_15").add(TableTypeUtil::getChipImage(offer.itemId));
}

void ShopScreen::showSold(Widget& cell, const MarketScelData_ST& offer) {
    cell.enabled = !offer.soldOut;
    cell.at("Image_gm").visible = offer.soldOut;
    if (Widget* const halfPrice = cell.find("Image_37")) halfPrice->visible = offer.priceFactor < 1 && !offer.soldOut;
}

// --- buying

MarketScelData_ST* ShopScreen::getGoodWithTag(int index) {
    return index >= 0 && index < int(m_offers.size()) ? &m_offers[size_t(index)] : nullptr;
}

void ShopScreen::askToBuy(int index) { add(UIMarketOK::create(index, this), 100); }

void ShopScreen::buyItem(int index) {
    const MarketScelData_ST* const offer = getGoodWithTag(index);
    if (!offer || offer->soldOut) return;
    m_bought = index;
    SocketSend(CP_BUY_MARKET, offer->offerId);
}

void ShopScreen::bought(const Cmd::BuItem& reply) {
    account().addToolFromNet(reply);
    ObjectMassageManger::userDataChange();
    showMoney();
    const int index = std::exchange(m_bought, -1);
    MarketScelData_ST* const offer = getGoodWithTag(index);
    if (!offer) return;  // the offers are new ones by now
    offer->soldOut = true;
    showSold(m_cells[index], *offer);
    showBought();
}

// --- new offers

void ShopScreen::askToRefresh() {
    const Kind& kind = kinds[m_kind];
    const int demand = tables().getConfigtab_market_refresh_dataDataST(kind.refreshRow).manual_refresh_demand;
    m_refreshCost = std::min(200, demand * (stock().m_refresh / 2 + 1));

    auto& coin = make<Image>(kind.coin);
    coin.setSize({41, 41});
    const auto text = [](const std::string& words) { return RichTextDat_ST{.text = words, .fontSize = 35, .font = "mnjzy1.ttf"}; };
    add(UIMarketRefresh::create(UtilForText::createRichTextWithText({text(words(kind.before) + std::to_string(m_refreshCost)),
                                                                     {.kind = RichTextDat_ST::Custom, .node = coin},
                                                                     text(words(kind.after))}), this));
}

void ShopScreen::Refresh() {
    const Kind& kind = kinds[m_kind];
    if (account().*kind.purse >= m_refreshCost) SocketSend(CP_REFRESH_MARKET, m_kind);
    else if (kind.tooPoor) toast(words(kind.tooPoor));
    else add(UIPrompt::create_diamond());
}

// --- one request at a time

void ShopScreen::SocketSend(int command, int tid) {
    ask(command, tid);
    m_busy = true;
    after(1, {"busy", [this] { m_busy = false; }});
}

void ShopScreen::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    if (!isPush) m_busy = false;
    ServerTalk::reciveDataHandler(body, cmd, isPush);
}

void ShopScreen::onWidgetTouchBeigen(Widget& sender) {
    if (!m_busy) LayoutScreen::onWidgetTouchBeigen(sender);
}

void ShopScreen::onWidgetTouchEnd(Widget& sender) {
    if (m_busy) log("the shop still waits for its reply: %s", sender.name);
    else LayoutScreen::onWidgetTouchEnd(sender);
}
