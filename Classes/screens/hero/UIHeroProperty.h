#pragma once

#include "ui/Screen.h"

// What an owned hero is worth at the moment: its values in battle, and from what and how fast they grow.
class UIHeroProperty : public Screen<UIHeroProperty> {
public:
    explicit UIHeroProperty(int heroId) : m_heroId(heroId) {}
    bool init() override;
    void refreshUI() override { initUIWithHeroData(); }
    Object* getUIConfData() override { return dataOf(m_heroId); }

private:
    void initUIWithHeroData();
    const int m_heroId;
};
