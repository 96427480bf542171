/*
 * Plays a sweep back as a growing list. updateScrollView adds a row for the result the account
 * holds, a timer puts its goods in one by one, and sendToNet then ends the sweep or posts an event
 * for the next pass. The opening screen closes the loop by calling updateScrollView again. m_goods
 * and m_shown belong to the last row alone, so a row has to be complete before another is added.
 */
#include "screens/pve/UIMopUpResults.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/Shorthand.h"

namespace {

void tell(const char* event, Object* popup) { ObserverManger::shareObserverManger()->callBackEvent(event, popup); }

}  // namespace

bool UIMopUpResults::init() {
    if (!openLayout("MopUpResults", {.comesBack = false, .uiopen = false})) return false;
    closeOn("buttonClose", closeSound);
    closeOn("button2_0_0_0", clickSound);
    press("button2_0_0", [this] { finish(); });
    ObserverManger::shareObserverManger()->registerCallBackEvent("mopUpResume", this, &UIMopUpResults::mopUpResume);
    m_rows.takePattern(at("Panel_11"));
    updateScrollView();
    return true;
}

void UIMopUpResults::updateScrollView() {
    const MopUpData_ST pass = account().getMopUpData();
    auto& list = at<ScrollArea>("ScrollView_10");
    Widget& row = m_rows.addTo(list);
    row.at("text2_3_0").setText(words(10221) + std::to_string(m_rows.count()) + words(10222));
    row.at("text2_0").setText(pass.m_tub);
    row.at("Label_186").setText(pass.m_gold);
    row.at("text2_3").visible = pass.m_resultItems.empty();
    list.scrollTo(100, 0.3f);

    m_goods = pass.m_resultItems;
    m_shown = 0;
    // A pass without goods goes straight to the next request, because addGoodIcon reads an item
    // before it checks for the end.
    if (m_goods.empty()) after(0.5f, &UIMopUpResults::sendToNet);
    else every(0.1f, &UIMopUpResults::addGoodIcon);
}

void UIMopUpResults::addGoodIcon() {
    constexpr float step = 98;
    constexpr size_t inView = 5;
    const ItemData_ST item = m_goods[m_shown++];
    auto& strip = m_rows[m_rows.count() - 1].at<ScrollArea>("ScrollView_37");
    // The strip grows with its icons: the third makes it 3 x 98 = 294 wide and is centred at 98 x
    // 2.5 = 245.
    strip.setInnerSize({step * float(m_shown), strip.size().height});
    Button& icon = addGoods(strip, item.m_configId, item.m_count, step * (float(m_shown) - 0.5f));
    if (m_shown > inView) strip.scrollTo(100, 0.2f);
    if (m_shown == m_goods.size()) {
        // Without this the next tick would read past the end of m_goods.
        cancel(&UIMopUpResults::addGoodIcon);
        after(0.5f, &UIMopUpResults::sendToNet);
    }
    showHeroCard(icon, item);
}

// A hero card has become its hero already, or chips of one who was there before.
void UIMopUpResults::showHeroCard(Widget& icon, const ItemData_ST& card) {
    // Ids from firstEquipment on are no cards, so they never reach the item table.
    if (card.m_configId >= rules::firstEquipment) return;
    if (tables().getConfigtab_item_base_sysDataST(card.m_configId).item_sub_item != rules::HeroCard) return;
    if (auto* const count = icon.child<Text>("numText"); count && !account().m_heroCardNewHero)
        count->setText(TableTypeUtil::getHeroChipCount(card.m_configId));
    if (!parent()) return;
    paused = true;  // until the reveal has gone
    parent()->add(UITavernShowHero::create(card.m_configId, !account().m_heroCardNewHero), 2000);
}
void UIMopUpResults::mopUpResume(std::string, Object*) { paused = false; }

void UIMopUpResults::sendToNet() {
    // With three passes, rows one and two ask for more; the third calls finish, which clears
    // m_isSweeping and so silences the event below.
    if (m_rows.count() >= m_passes) finish();
    if (m_isSweeping) tell(m_kind == Tower ? "mopupTowerFromNet" : "mopupCopyFromNet", this);
}

// A pass that is still out comes nevertheless.
void UIMopUpResults::finish() {
    m_isSweeping = false;
    at("button2_0_0").visible = false;
    at("button2_0_0_0").visible = true;
}

void UIMopUpResults::close() {
    // The event goes out once, even if close is called again.
    if (m_isClosed) return;
    tell(m_kind == Tower ? "resetTower" : "closeMopUpResults", this);
    Screen::close();
}

void UIMopUpResults::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("mopUpResume", this, &UIMopUpResults::mopUpResume);
    Screen::onExit();
}
