#pragma once

#include "ui/Screen.h"

// The player's own page. A new name and a new head go to the server when it closes.
class UIUserDetails : public Screen<UIUserDetails> {
public:
    bool init() override;
    void onExit() override;
    void updateFirgureView(int figure);  // another head was chosen

private:
    void initView();
    void setEffectUI(bool on);
    void sendChanges();
    int m_figure = 0;
};
