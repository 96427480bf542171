#pragma once

#include "config/rules/Items.h"
#include "config/Tables.h"
#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The equipment of an owned hero: six places, and for the chosen one three tabs. Arrows lead to the other heroes.
class UIHeroEquipIntensify : public Screen<UIHeroEquipIntensify>, public ServerTalk {
public:
    enum Tab { Strengthen = 1, Advance, Wear };
    UIHeroEquipIntensify(int heroId, int slot, int tab) : m_heroId(heroId), m_nowselectEquip(slot), m_tab(tab) {}
    static BaseUILayer* createFromManger(Object* conf);  // who opened it, hero, place, tab

    bool init() override;
    void close() override;
    void refreshUI() override;
    void showNewHandUI() override;
    Object* getUIConfData() override;

private:
    static constexpr int slots = 6;
    struct Piece {                       // as the tabs need it; shownLevel: one that was never strengthened reads 1
        AccountEquip_ST data;
        tab_equipbase_sysDataStruct row;
        int shownLevel = 1;
    };
    struct Line { std::string name, now, next; };  // what a step changes. No name: that of the layout; no next: no more to gain

    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;
    void initUIForHero(int heroId);
    void showSlot(int slot);
    void showHero();
    void selectEquip(int slot);
    int markTabs();
    void selectUI(int tab);
    void otherHero(int step);
    Widget& slotPanel(int slot) { return at("panel_equip_" + std::to_string(slot)); }
    int worn(int slot);                  // 0: nothing
    std::vector<int> spares(int slot);   // what the hero could wear there and nobody wears
    Piece pieceOf(int id);
    void showPiece(Widget& cell, int configId, const std::string& level);
    void fillLines(Copies& lines, Widget& panel, const std::vector<Line>& all);
    void missGold();

    // Tab 1 (EquipStrengthen.cpp).
    void listenToStrengthening();
    void initQiangHuaUI();
    void strengthenToCap();
    void strongEquipWithEquipNetID(int id, bool toCap);
    void scheduleStrenth();

    // Tab 2 (EquipAdvance.cpp).
    void listenToAdvancing();
    void initShenJieUI();
    void showMaterials(const std::string& needs);
    bool isEquipCanQualityUp();
    void qualityUpEquipWithEquipNetID(int id);

    // Tab 3 (EquipWear.cpp).
    void listenToWearing();
    void initEquipUI();
    void showCandidate(Widget& item, int id);
    void showSources();
    void adorn(int up, int down);
    void equipDownWithNumber(int slot);

    int m_heroId, m_nowselectEquip, m_tab;
    int m_shownPiece = 0;                // the one that is worn in the chosen place
    Copies m_strengthenLines, m_advanceLines, m_materials, m_candidates, m_sources;
    std::vector<bool> m_isEnough;        // of each material
    int m_allHero = 0, m_nextSlot = -1;  // whose places are strengthened in turn, and which is next; -1: none
};
