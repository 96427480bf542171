#pragma once

#include "screens/items/SourceScreen.h"

// The card of one hero as the tables know it, owned or not: who that is, the skills, the chips, and where they can be
// obtained.
class UIxiangqing : public Screen<UIxiangqing, SourceScreen> {
public:
    explicit UIxiangqing(int heroId) : UIxiangqing(heroId, false) {}
    UIxiangqing(int heroId, bool isCatalogue) : m_heroId(heroId), m_isCatalogue(isCatalogue) {}  // there: without ways
    bool init() override;
    void refreshUI() override { initHeroChip(); }
    Object* getUIConfData() override { return dataOf(m_heroId); }

private:
    void initHeroChip();
    void initHeroSkill();

    const int m_heroId;
    const bool m_isCatalogue;
};
