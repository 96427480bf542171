#pragma once

#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The prison: the player looks for somebody, defeats him and holds him in one of three cells, where he earns money over
// a fixed time. A player who is held himself can revolt against his master.
class UIPrison : public Screen<UIPrison>, public ServerTalk {
public:
    bool init() override;
    void load() override;
    void onExit() override;
    void onWidgetTouchBeigen(Widget& sender) override;
    void unanswered(int command) override;

private:
    std::span<const GuideStep> guideSteps() const override;

    // The target and the master.
    void initPrisonAllData();
    void initPrisonSearchData();
    void search();
    void capture();
    void revolt();
    bool isBusy();
    static const char* incomeOf(int type);  // the picture of what such a prisoner earns

    // The cells (UIPrisonCells.cpp).
    void initPrisonPanel();
    void addStandBoss(Widget& cell, int card);
    void showTimeUpdate();
    void openSureUI(int cell);
    void emptyCell(int cell);
    void released();
    void onRefresh(std::string name, Object* prompt);

    bool m_isSearching = false;  // until the magnifier has gone round
    Point m_glassHome;
    Copies m_cells;
    std::vector<PrisonRoleData_ST> m_prisoners;  // by cell; no uid: it is free
    int m_chosenCell = -1;                       // whose release was asked about
};
