#pragma once

#include "ui/Screen.h"

// What a fight with the world boss brought, over the battle. It leads back to the city.
class UIShijieBossResult : public Screen<UIShijieBossResult> {
public:
    explicit UIShijieBossResult(int damage = 0) : m_damage(damage) {}
    bool init() override;

private:
    const int m_damage;  // done in this fight
};
