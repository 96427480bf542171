#pragma once

#include "ui/Screen.h"

#include <set>

struct UIDepotData_ST {  // a stack of items, or a piece of equipment that nobody wears
    int itemId = 0, configId = 0, count = 0;
    int kind = 0;        // 1 equipment, 2 fragment, 3 consumable
    int itemType = 0;    // `item_sub_item` of the table
    int slot = 0, quality = 0, level = 0;
};

// The bag. A press on a cell shows what it is; in sell mode it marks the cell for the batch sale.
class UIWarehouse : public Screen<UIWarehouse> {
public:
    bool init() override;
    void refreshUI() override;
    void setSelling(bool on);

private:
    static constexpr int page = 80;
    enum Tab { All, Fragments, Pieces, Consumables };
    void initAllData();
    void checkBoxPress(Tab tab);
    void setScrollView();
    void nextScrollPage(int more = page);
    void AddScrollItem(const UIDepotData_ST& row);
    void onItemTouchEvent(Widget& button);
    void showItemUI(int itemId);
    bool isSelling() { return at("Panel_38").visible; }

    std::vector<UIDepotData_ST> m_rows, m_shown;  // all, and those of the tab
    Tab m_tab = All;
    Copies m_cells;                               // built while the player scrolls
    std::set<int> m_selected;                     // item ids
};
