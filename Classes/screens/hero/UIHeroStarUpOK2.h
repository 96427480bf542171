/*
 * Declares the result screen for a risen quality; hero id and old power are fixed at construction,
 * and the id is handed on as configuration data.
 */
#pragma once

#include "screens/hero/GrowthResult.h"

// A hero has risen in quality.
class UIHeroStarUpOK2 : public Screen<UIHeroStarUpOK2, GrowthResult> {
public:
    // An oldFighting of 0 or less makes init show the present power instead.
    explicit UIHeroStarUpOK2(int heroId, int oldFighting = 0) : m_heroId(heroId), m_oldFighting(oldFighting) {}
    bool init() override;
    Object* getUIConfData() override { return dataOf(m_heroId); }

protected:
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8807, "Button_18", 0, false, NoPointer}};
        return steps;
    }

private:
    void showAdditions(int quality);
    void initUISkill(int skill);

    const int m_heroId, m_oldFighting;
};
