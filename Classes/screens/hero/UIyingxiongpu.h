#pragma once

#include "ui/Screen.h"

// The catalogue of all heroes. Those that the player does not own are black; all of them open their card.
class UIyingxiongpu : public Screen<UIyingxiongpu> {
public:
    bool init() override;

private:
    void initScrollview();
    void addHero(int hero, Point place);
    void showRow();  // of figures
    Copies m_cells;
    int m_figures = 0;
};
