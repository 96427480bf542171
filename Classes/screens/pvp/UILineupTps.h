#pragma once

#include "state/Records.h"
#include "ui/UIItemTps.h"

// The tip of another player's team, placed like that of an item.
class UILineupTps : public Screen<UILineupTps, UIItemTps> {
public:
    bool init() override;
    void initArenaCampView();   // the stored arena opponent whose number it was made with
    void initPrisonCampView();  // the present target of the prison

private:
    void show(const std::string& name, int level, const std::vector<AccountHero_ST>& heroes);
    Copies m_cards;
};
