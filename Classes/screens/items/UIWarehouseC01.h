#pragma once

#include "screens/items/SourceScreen.h"

// One item or piece of equipment: what it is, how much of it the player has, and where to obtain it. Whoever opens it
// names the stack in the bag, or an id of the tables:
//     add(UIWarehouseC01::create(itemId), 100);
class UIWarehouseC01 : public Screen<UIWarehouseC01, SourceScreen> {
public:
    bool init() override;
    void refreshUI() override { initUIWithID(); }

private:
    int configId();
    void initUIWithID();
    void initUIItem();
    void initEquipItem();
    void AddBreadItem();
    void openCopy(int copyType, int stage);
};
