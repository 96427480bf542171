#pragma once

#include "state/Records.h"
#include "ui/Screen.h"

// What a sweep brings, one row for each pass. Each pass is a request of the screen that opened it: when a row is complete, an
// event asks that screen for the next pass, until all are done or the player has seen enough.
//     "mopupCopyFromNet", "mopupTowerFromNet"   the next pass, please
//     "closeMopUpResults", "resetTower"         it closes
class UIMopUpResults : public Screen<UIMopUpResults> {
public:
    enum Kind { Stage, Tower };  // who asks
    explicit UIMopUpResults(int kind = Stage, int passes = 1) : m_kind(kind), m_passes(passes) {}

    void updateScrollView();  // the account holds the result of another pass
    void finish();            // no pass more is asked for

    bool init() override;
    void onExit() override;
    void close() override;
    Object* getUIConfData() override { return nullptr; }

private:
    void addGoodIcon();
    void showHeroCard(Widget& icon, const ItemData_ST& card);
    void sendToNet();
    void mopUpResume(std::string name, Object*);

    const int m_kind, m_passes;
    bool m_isSweeping = true;
    Copies m_rows;
    std::vector<ItemData_ST> m_goods;  // of the latest pass
    size_t m_shown = 0;
};
