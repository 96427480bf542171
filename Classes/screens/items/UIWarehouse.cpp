/*
 * Shows the player's goods as a grid that grows while it is scrolled. Data passes through three
 * stages: initAllData() gathers and sorts the rows, setScrollView() picks those of the tab, and
 * nextScrollPage() builds cells for the next stretch of them. Each stage reads what the one before
 * left, so a refresh runs them in this order. Cells carry the item id as their tag, which is how a
 * press finds its goods. The marked ids outlive the cells, so rebuilt cells show their marks
 * again.
 */
#include "screens/items/UIWarehouse.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "screens/items/UIItemCompose.h"
#include "screens/items/UIListSell.h"
#include "screens/items/UIWarehouseC01.h"
#include "state/Shorthand.h"

#include <algorithm>

namespace {

constexpr int columns = 4;
// In the order of the enum Tab, whose values index this array.
constexpr const char* tabs[] = {"CheckBox_all", "CheckBox_sp", "CheckBox_zb", "CheckBox_xh"};

// Equipment first, the best of it in front; then chips, fragments, experience and the rest, the dearest in front.
auto rankOf(const UIDepotData_ST& row) {
    constexpr int groups[] = {0, rules::HeroChip, rules::Fragment, 2};
    // The position in groups is negated because the sort runs from high to low: index 0 stays in
    // front, and a type that isn't listed gets -4 and goes last. Equipment keeps itemType 0 and so
    // lands in the first group.
    const auto group = std::ranges::find(groups, row.itemType) - std::begin(groups);
    const bool isPiece = row.kind == rules::Equipment;
    return std::tuple(-group, isPiece ? row.quality : 0, isPiece ? row.level : 0, row.slot, row.configId);
}

UIDepotData_ST rowOf(const AccountStageProp_ST& item) {
    UIDepotData_ST row{item.m_itemId, item.m_configId, item.m_count, item.m_kind};
    row.level = item.m_level;
    // The higher of the stack's own quality and that of the tables.
    row.quality = std::max(item.m_quality, TableTypeUtil::getIconNameWithID(item.m_configId).second);
    if (row.kind == rules::Equipment) row.slot = tables().getConfigtab_equipbase_sysDataST(row.configId).equip_subtype;
    else row.itemType = tables().getConfigtab_item_base_sysDataST(row.configId).item_sub_item;
    return row;
}

}  // namespace

bool UIWarehouse::init() {
    if (!openLayout("Warehouse", {.uiopen = false})) return false;
    closeOn("Button_back_0_1", backSound);
    for (int i = 0; i < 4; ++i) press(tabs[i], [this, i] { checkBoxPress(Tab(i)); });
    press("Button_36", [this] { setSelling(true); });
    press("Button_99", [this] { setSelling(false); });
    press("Button_101", [this] { add(UIListSell::create(std::vector<int>(m_selected.begin(), m_selected.end()))); });

    // One handler serves the cells; the tag set in AddScrollItem() tells them apart.
    press("item_btn", [this](Widget& button) { onItemTouchEvent(button); });
    m_cells.takePattern(at("panel_item"));
    at<ScrollArea>("ScrollView").onScroll = [this](ScrollArea& list, Scrolled how) {
        if (how == Scrolled::ToBottom) nextScrollPage();
        at("Slider_55_0").percent = list.sliderPercent();
    };
    initAllData();
    after(0, [this] { setScrollView(); });
    return true;
}

void UIWarehouse::refreshUI() {
    // Drops marks of used-up stacks, which would otherwise be handed to the sale list.
    std::erase_if(m_selected, [](int id) { return account().getItemDataWithIntID(id).m_count < 1; });
    initAllData();
    setScrollView();
}

// --- what lies in it

void UIWarehouse::initAllData() {
    m_rows.clear();
    for (const int id : account().getOwnerItemsVector()) {
        const AccountStageProp_ST& item = account().getItemDataWithIntID(id);
        // Equipment with a holder is left out, so it can't be marked for sale here.
        const bool isWorn = item.m_kind == rules::Equipment && item.m_holderId > 0;
        if (item.m_configId >= 100000 && item.m_kind != rules::NoKind && !isWorn) m_rows.push_back(rowOf(item));
    }
    std::ranges::stable_sort(m_rows, std::greater<>(), rankOf);
}

void UIWarehouse::checkBoxPress(Tab tab) {
    // Pressing the open tab again keeps the scroll position.
    if (tab == m_tab) return;
    at(tabs[m_tab]).setPicture("tab_off.png");
    at(tabs[tab]).setPicture("tab_on.png");
    m_tab = tab;
    at<ScrollArea>("ScrollView").scrollTo(0);
    // Emptied first so that setScrollView() counts no cells and the new tab starts with a single
    // page.
    m_cells.clear();
    setScrollView();
}

void UIWarehouse::setScrollView() {
    // Indexed by Tab, so the order must follow the enum; the entry for All is not compared.
    constexpr int kinds[] = {0, rules::Piece, rules::Equipment, rules::Consumable};
    m_shown.clear();
    for (const UIDepotData_ST& row : m_rows) {
        // Equipment takes one cell for each piece, so a count of 3 fills three cells with the same
        // id; other goods share one cell.
        const int cells = row.kind == rules::Equipment ? row.count : 1;
        if (m_tab == All || row.kind == kinds[m_tab]) m_shown.insert(m_shown.end(), size_t(cells), row);
    }
    if (m_tab == Consumables) std::ranges::stable_sort(m_shown, std::greater<>(), &UIDepotData_ST::configId);
    const int seen = m_cells.count();
    m_cells.clear();
    // After a refresh as many cells are built as there were: a player who had scrolled to 160 gets
    // 160 back, not 80.
    nextScrollPage(std::max(page, seen));
}

void UIWarehouse::nextScrollPage(int more) {
    auto& list = at<ScrollArea>("ScrollView");
    const size_t from = size_t(m_cells.count()), to = std::min(m_shown.size(), from + size_t(more));
    const float before = list.innerSize().height, step = list.size().width / columns;
    // Rounds up to full rows: 81 cells in 4 columns need 21. The height must be set before cells
    // are added, since their positions are measured from it.
    list.setInnerSize({list.size().width, step * float((to + columns - 1) / columns)});
    // Heights count from the bottom, so when the area grows the existing cells move up by the
    // difference and keep their distance from the top.
    for (int i = 0; i < m_cells.count(); ++i) m_cells[i].position.y += list.innerSize().height - before;
    for (size_t i = from; i < to; ++i) AddScrollItem(m_shown[i]);
    at("Slider_55_0").visible = list.innerSize().height > list.size().height;
    at("Slider_55_0").percent = list.sliderPercent();
}

void UIWarehouse::AddScrollItem(const UIDepotData_ST& row) {
    auto& list = at<ScrollArea>("ScrollView");
    const int index = m_cells.count();
    const float step = list.size().width / columns;
    Widget& cell = m_cells.addTo(list);
    const Size size = cell.size();
    // Each cell is centred in a square of side step. Index 5 falls in column 1 of row 1, both
    // counted from 0.
    cell.position = {step * float(index % columns) + (step - size.width) / 2,
                     list.innerSize().height - step * float(index / columns + 1) + (step - size.height) / 2};
    Widget& button = cell.at("item_btn");
    cell.tag = button.tag = row.itemId;
    cell.at("Image_item").setPicture(TableTypeUtil::getIconNameWithID(row.configId).first);
    button.setPicture(TableTypeUtil::getQualityFrameForGood(row.quality));
    if (row.kind == rules::Equipment) cell.at("Label_count").setText("LV%d", std::max(1, row.level));
    else cell.at("Label_count").setText(row.count);
    cell.at("Image_suipian").visible = row.kind == rules::Piece;
    cell.at("Image_33").visible = m_selected.contains(row.itemId);
}

// --- what a press does

void UIWarehouse::onItemTouchEvent(Widget& button) {
    if (!isSelling()) return showItemUI(button.tag);
    // insert() reports whether the id was new; if it was already there, this press takes the mark
    // away.
    const bool isNew = m_selected.insert(button.tag).second;
    if (!isNew) m_selected.erase(button.tag);
    as<Widget>(button.parent())->at("Image_33").visible = isNew;
}

void UIWarehouse::showItemUI(int itemId) {
    log("select item id = %d", itemId);
    const AccountStageProp_ST item = account().getItemDataWithIntID(itemId);
    const auto recipe = rules::recipeOf(tables().getConfigtab_item_base_sysDataST(item.m_configId));
    // A fragment that needs 20 opens the combining screen from 20 on; with 19 the plain
    // description appears.
    const bool combines = item.m_itemType == rules::Fragment && recipe.needed && item.m_count >= recipe.needed;
    add(combines ? static_cast<BaseUILayer*>(UIItemCompose::create(itemId)) : UIWarehouseC01::create(itemId), 100);
}

// The visibility of Panel_38 is itself the sell mode that isSelling() reads. Leaving the mode
// forgets the marks, both in the set and on the cells; UIListSell also calls this when it is done.
void UIWarehouse::setSelling(bool on) {
    at("Panel_38").visible = on;
    at("Button_36").visible = !on;
    if (on) return;
    m_selected.clear();
    for (int i = 0; i < m_cells.count(); ++i) m_cells[i].at("Image_33").visible = false;
}
