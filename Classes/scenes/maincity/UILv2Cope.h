#pragma once

#include "ui/Screen.h"

// What the city's energy button says: when the next point comes, when all are there, and what more of it costs.
class UILv2Cope01 : public Screen<UILv2Cope01> {
public:
    bool init() override;

private:
    void initView();
    void updateEnergyTime();
    void EnergyOverflow();
};

// The same while it is full.
class UILv2Cope02 : public Screen<UILv2Cope02> {
public:
    bool init() override;
};
