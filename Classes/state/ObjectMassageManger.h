#pragma once

#include "engine/object.h"

#include <vector>

// Announces changes of the player's data, and answers what could be done now: the questions behind the red points.
class ObjectMassageManger : public engine::Object {
public:
    static ObjectMassageManger* sharedObjectMassageManger();

    static void userDataChange();                 // "userDataChange"
    static void heroStarUp(int heroId);           // "heroStarUp"
    static void layerRefreshUI();

    // One owned hero.
    bool testItemCanGet(int itemConfigId, int count) const;
    bool testHeroCanQuUp(int heroId) const;
    bool testHeroCanStarUp(int heroId) const;
    bool testHeroSkillUp(int heroId) const;

    // One owned piece of equipment. Ask for the unused ones first.
    bool testEquipCanQuUp(int equipId) const;
    bool testEquipLvUp(int equipId) const;
    bool testEquipCanChange(int equipId) const { return getEquipCanChangeWithID(equipId, m_unused); }
    bool getEquipCanChangeWithID(int equipId, const std::vector<int>& candidates) const;
    std::vector<int> UpdateUnuseEquipl();

    // Anything at all.
    bool isHeroQuUp() const;
    bool isHeroCall() const;
    bool isEquipQuUp() const;
    bool isEquipLvUp() const;
    bool isEquipCh() const;
    static bool isMainTask();
    static bool isActiveTask();
    static bool isActiveSuc();
    static bool isSign();

    // Nothing calls these (spare/UncalledMethods.cpp).
    std::vector<int> getCanQuUpHeros() const;
    std::vector<int> getCanStarUpHeros() const;
    std::vector<int> getCanSkillUpHeros() const;
    std::vector<int> getCanQuUpEquips() const;
    std::vector<int> getCanLvUpEquips() const;
    std::vector<int> getCanChangeEquip() const;   // worn pieces for which there is a better one
    std::vector<int> getCanCallHeros() const;     // not owned, with chips and gold enough
    bool isEquipWillDress() const;

private:
    std::vector<int> m_unused;
};
int getHeroSkillID(int heroConfigId, int slot);   // 1, 3 to 7; else -1
