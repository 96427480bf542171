#pragma once

#include "ui/Screen.h"

// All heads for the player, on the player's page. It is created with the present one.
class UItouxiangxuanze : public Screen<UItouxiangxuanze> {
public:
    bool init() override;

private:
    void initScrollView();
    void updateSelectIconView(int figure);
    Copies m_icons;
};
