/*
 * Runs the five kinds of draw. initView takes over the account's state as due times, and
 * TimeUpdate redraws countdowns, prices and purse from them every second. A press goes to draw,
 * which sends a free draw straight to pay, opens a prompt for one that costs something, or offers
 * the way to more currency. The reply comes to drawn, which works out what is new, stores the
 * reply and opens UITavernBuyTen; that screen can call draw again. While a draw is awaited,
 * touches and further draws are ignored.
 */
#include "screens/shop/UITavernThree.h"

#include "app/TableTypeUtil.h"
#include "app/TimeUtil.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/shop/UITavernBuyTen.h"
#include "state/ActiveManage.h"
#include "state/Purse.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>
#include <span>

using namespace client_protocol;
using Request = Cmd::Tavern_Request;

namespace {

constexpr int goldBoxLevel = 23;
constexpr const char* firstDrawKey = "tavern_first_get";

// Indexed by TavernDrawKind, so the rows must keep the order of that enum. Where paid and free are
// the same value, the kind has no free draw of its own.
const TavernDraw allDraws[] = {
    {"Button_gmy", Request::ONE_BRONZE, Request::FREE_BRONZE, 600001, 1, false},
    {"Button_gms", Request::TEN_BRONZE, Request::TEN_BRONZE, 600001, 10, false},
    {"Button_gmy_0", Request::ONE_SILVER, Request::FREE_SILVER, 600004, 1, true},
    {"Button_gms_0_1", Request::TEN_SILVER, Request::TEN_SILVER, 600005, 10, true},
    {"Button_gms_0", Request::ONE_GOLDBOX, Request::ONE_GOLDBOX, 600006, 1, true},
};

int ownedCount(const Cmd::Item& item) { return account().getItemDataWithIntID(item.id() ? item.id() : item.tid()).m_count; }

std::vector<UITavernResponse_ST> resultsOf(const Cmd::TavernItem_Response& reply) {
    std::vector<UITavernResponse_ST> results;
    std::map<int, int> totals;  // the reply counts what the player has after each draw
    for (const Cmd::Item& item : reply.list()) {
        UITavernResponse_ST result{item.tid()};
        const int id = item.id() ? item.id() : item.tid();
        // try_emplace asks for the owned count only to start an entry; later items with the same
        // id go on from the last total. With 5 owned, replies of 7 and then 10 give counts of 2
        // and 3.
        const auto before = totals.try_emplace(id, ownedCount(item)).first;
        result.count = item.num() - std::exchange(before->second, item.num());

        const int hero = rules::heroOf(item.tid());
        result.isHero = hero > 0;
        const auto same = [&](const UITavernResponse_ST& other) { return other.isHero && other.configId == item.tid(); };
        // results holds only the earlier draws at this point, so when a new hero comes twice in
        // one reply, the first is new and the second counts as owned.
        result.isOwned = result.isHero && (account().getHeroNetIDWithConfigID(hero) != 0 ||
                                           std::ranges::any_of(results, same));
        // For an owned hero the difference of totals is dropped and the number of chips takes its
        // place.
        if (result.isOwned) result.count = TableTypeUtil::getHeroChipCount(item.tid());
        results.push_back(result);
    }
    return results;
}

}  // namespace

const TavernDraw& TavernDraw::of(TavernDrawKind kind) { return allDraws[kind]; }
// Looks up the kind by either value, so that a free draw and a paid one lead to the same row:
// FREE_SILVER and ONE_SILVER both give GemOne.
static TavernDrawKind kindOf(const Request& request) {
    const auto is = [&](const TavernDraw& draw) { return request.modle() == draw.paid || request.modle() == draw.free; };
    return TavernDrawKind(std::ranges::find_if(allDraws, is) - allDraws);
}
int TavernDraw::price() const { return rules::drawPrice(row, draws); }
int TavernDraw::charged() const { return rules::charged(price(), ActiveManage::shareActiveManage()->IsHaveTavernHalf()); }
int TavernDraw::needed() const { return rules::needed(price(), ActiveManage::shareActiveManage()->IsHaveTavernHalf()); }

BaseUILayer* UITavernThree::createFromManger(Object*) {
    UITavernThree* const tavern = create();
    // The screen is built first, with its reply handlers in place, and only then is the server
    // asked.
    if (tavern) tavern->load();
    return tavern;
}

bool UITavernThree::init() {
    if (!openLayout("TavernThree")) return false;
    closeOn("Button_back_0", backSound);
    for (const TavernDrawKind kind : {GoldOne, GoldTen, GemOne, GemTen, GoldBox})
        press(allDraws[kind].button, [this, kind] { draw(kind); });
    at("zsgm").at("Label_4").visible = !Settings::flag(firstDrawKey);
    at("jbgm").at("Label_03_3_0").setText(words(10334));
    at("zsgm").at("Label_03_3_0").setText(words(10335));

    // Level 22 still sees the locks and a dead button, level 23 can draw.
    const bool isLocked = account().getUserLeve() < goldBoxLevel;
    at("Button_gms_0").enabled = !isLocked;
    for (const char* lock : {"Image_28", "Image_9", "Label_09"}) at(lock).visible = isLocked;
    at("Label_09").setText(words(10015) + std::to_string(goldBoxLevel) + words(10014));

    m_items.takePattern(at("cailiao_02_0_1"));
    initView();
    every(1, &UITavernThree::TimeUpdate);
    reply<Cmd::Tavern_Response>(CP_LOAD_TAVERN, "tavern: %s", [this](const auto&) { initView(); });
    compare<Cmd::TavernItem_Response>(CP_TAVERN_ITEM, "=================get tavern itemlist = %s",
                                    [this](const Cmd::TavernItem_Response& items) { drawn(items); });
    return true;
}

void UITavernThree::load() { ask(CP_LOAD_TAVERN); }

void UITavernThree::initView() {
    m_freeDraws = tables().getConfigtab_lottery_baseDataST(allDraws[GoldOne].row).lottery_free_times;
    m_freeDrawsUsed = account().m_tavernFreeDraws;
    // Countdowns become points in time, so that TimeUpdate needs only the clock: at second 1000 a
    // countdown of 60 is due at 1060.
    m_goldDue = Clock::seconds() + account().m_tavernBronzeCountdown;
    m_gemDue = Clock::seconds() + account().m_tavernSilverCountdown;
    const bool isHalf = ActiveManage::shareActiveManage()->IsHaveTavernHalf();
    for (const char* mark : {"Image_42", "Image_41", "Image_43", "Image_38", "Image_44"}) at(mark).visible = isHalf;
    // These are the full prices; the marks above show that an activity halves them.
    at("Label_01").setText(allDraws[GoldTen].price());
    at("Image_32_0_1").at("Label_01_7").setText(allDraws[GemTen].price());
    at("Image_32_0").at("Label_01_7").setText(allDraws[GoldBox].price());
    TimeUpdate();
    showItems();
}

// Some of what can be in the gold box; the first is shown large.
void UITavernThree::showItems() {
    const auto show = [](Widget& icon, const char* frame, const SimpleItemData_ST& item) {
        const auto row = tables().getConfigtab_item_base_sysDataST(item.itemId);
        icon.setPicture(row.item_icon);
        icon.at(frame).setPicture(TableTypeUtil::getQualityFrameForGood(row.item_quality));
    };
    const auto& items = account().m_tavernItems;
    // Must come before the first item is read and before subspan(1), which needs at least one
    // element.
    if (items.empty()) return;
    show(at("yongxiong_01_0"), "Image_15", items[0]);
    m_items.fill(at("xs"), std::span(items).subspan(1), [&](Widget& icon, const SimpleItemData_ST& item, int) {
        show(icon, "Image_78", item);
    });
    m_items.placeInRows(3, {2, 2});
}

// --- free draws

bool UITavernThree::isFree(TavernDrawKind kind) const {
    // A free draw for gold needs both one left of the allowance and its waiting time over; with 5
    // allowed and 5 used it is not free, however long ago it was due. For gems the time alone
    // decides, and the other kinds are never free.
    if (kind == GoldOne) return m_freeDrawsUsed < m_freeDraws && m_goldDue <= Clock::seconds();
    return kind == GemOne && m_gemDue <= Clock::seconds();
}

void UITavernThree::TimeUpdate() {
    const auto countdown = [](int64_t due) { return TimeUtil::secendToString_H_M_S(int(due - Clock::seconds())) + words(10339); };
    const auto price = [this](TavernDrawKind kind) { return isFree(kind) ? words(10337) : std::to_string(allDraws[kind].price()); };
    // Held at 0, should more draws be counted as used than are allowed.
    const int left = std::max(0, m_freeDraws - m_freeDrawsUsed);
    at("Label_gold").setText(account().m_gold);
    at("Label_gem").setText(account().m_diamond);
    const std::string count = words(10336) + std::to_string(left) + "/" + std::to_string(m_freeDraws);
    // The countdown shows only while there is a free draw to wait for. With none left, or one
    // ready now, the count stands there, such as 0/5 or 3/5.
    at("Label_01_6").setText(left > 0 && m_goldDue > Clock::seconds() ? countdown(m_goldDue) : count);
    at("Label_01_6_7").setText(isFree(GemOne) ? words(10338) : countdown(m_gemDue));
    at("Label_01_7_8").setText(price(GoldOne));
    at("Image_32_0_0").at("Label_01_7").setText(price(GemOne));
}

// --- drawing

// One draw at a time, and nobody leaves before he has seen what it brought; but nobody is held for long.
void UITavernThree::onWidgetTouchEnd(Widget& sender) {
    if (!isWaitingFor(CP_TAVERN_ITEM)) Screen::onWidgetTouchEnd(sender);
}

void UITavernThree::draw(TavernDrawKind kind) {
    // Needed besides the check on touches, because UITavernBuyTen calls draw directly.
    if (isWaitingFor(CP_TAVERN_ITEM)) return;
    const TavernDraw& draw = allDraws[kind];
    Request request;
    request.set_modle(isFree(kind) ? draw.free : draw.paid);
    if (isFree(kind)) pay(request);
    else if (*purse(draw.costsGems) >= draw.needed()) add(UIPrompt::create_tavern_buy(request, draw.costsGems, draw.charged()));
    else add(draw.costsGems ? UIPrompt::create_diamond() : UIPrompt::create_coin());
}

void UITavernThree::pay(const Request& request) { ask(CP_TAVERN_ITEM, request); }

void UITavernThree::drawn(const Cmd::TavernItem_Response& reply) {
    Settings::setFlag(firstDrawKey, true);
    at("zsgm").at("Label_4").visible = false;
    // Must run before applyReply: the counts are differences from what the account held before the
    // draw, and a hero won just now would otherwise look owned already.
    const auto results = resultsOf(reply);
    applyReply();
    // The kind comes from the request that was sent, since a free draw and a paid one have to
    // reopen as the same kind.
    add(UITavernBuyTen::create(kindOf(asked<Request>()), results, this));
    initView();
}
