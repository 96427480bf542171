#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

struct UISellItemData_ST {
    int itemId = 0, configId = 0;
    int owned = 0, chosen = 0;
    int price = 0;             // for one
    std::string label;         // "LV3" of equipment, else how many there are
};

// Sells several stacks of the bag at once: a slider for each says how much of it.
class UIListSell : public Screen<UIListSell>, public ServerTalk {
public:
    UIListSell() = default;
    explicit UIListSell(const std::vector<int>& itemIds) { initUIData(itemIds); }
    bool init() override;
    void refreshUI() override;
    Object* getUIConfData() override { return nullptr; }

private:
    void initUIData(const std::vector<int>& itemIds);
    void updateListItem(Widget& item, const UISellItemData_ST& row);
    void sliderEvent(int index, float percent);
    void showTotal();
    void sellItemList();
    void sold();

    std::vector<UISellItemData_ST> m_rows;
    Copies m_items;
};
