#pragma once

#include "screens/hero/GrowthResult.h"

// A piece of equipment has advanced. Its screen opens this as soon as the player's data know the new piece:
//     add(UIHeroAscendingOK::create(configIdBefore, itemId), 100);
class UIHeroAscendingOK : public Screen<UIHeroAscendingOK, GrowthResult> {
public:
    UIHeroAscendingOK(int oldTemplateId, int equipNetId) : m_oldTemplateId(oldTemplateId), m_equipNetId(equipNetId) {}
    static BaseUILayer* createFromManger(Object* conf) {
        return create(numberOf(itemOf(conf, 0)), numberOf(itemOf(conf, 1)));
    }
    bool init() override;
    Object* getUIConfData() override { return dataOf({std::to_string(m_oldTemplateId), std::to_string(m_equipNetId)}); }

private:
    void showLine(int line, int attribute, const std::string& before, const std::string& now);

    const int m_oldTemplateId, m_equipNetId;
};
