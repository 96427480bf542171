#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Asks whether to sell one stack of the bag, or so many pieces of it. Without a count: a piece of equipment.
class UIWarehouseC06 : public Screen<UIWarehouseC06>, public ServerTalk {
public:
    explicit UIWarehouseC06(int itemId, int count = -1) : m_itemId(itemId), m_count(count) {}
    static BaseUILayer* createFromManger(Object* conf) {  // item id and count
        return create(numberOf(itemOf(conf, 0)), numberOf(itemOf(conf, 1)));
    }
    bool init() override;
    Object* getUIConfData() override { return dataOf({std::to_string(m_itemId), std::to_string(m_count)}); }

private:
    std::string question() const;
    void sell();
    const int m_itemId, m_count;
};
