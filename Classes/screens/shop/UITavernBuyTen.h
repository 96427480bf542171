#pragma once

#include "screens/shop/UITavernThree.h"

// A draw, from which its screen can be built again.
class UITavernBuyTenDataClass : public engine::Object {
public:
    UITavernBuyTenDataClass(TavernDrawKind kind, std::vector<UITavernResponse_ST> results, UITavernThree* tavern)
        : kind(kind), results(std::move(results)), tavern(tavern) {}
    const TavernDrawKind kind;
    const std::vector<UITavernResponse_ST> results;
    const Link<UITavernThree> tavern;
};

// What a draw in the tavern has brought: a chest opens, and the results fly out of it one by one. Every hero is shown in
// full before the next one flies.
class UITavernBuyTen : public Screen<UITavernBuyTen> {
public:
    UITavernBuyTen(TavernDrawKind kind, std::vector<UITavernResponse_ST> results, UITavernThree* tavern)
        : m_kind(kind), m_results(std::move(results)), m_tavern(tavern) {}
    static BaseUILayer* createFromManger(Object* draw);
    Object* getUIConfData() override { return &make<UITavernBuyTenDataClass>(m_kind, m_results, m_tavern); }
    bool init() override;
    void ContinueAction();  // the hero has been looked at

private:
    void initView();
    void initUIItems();
    Widget& addItem(const UITavernResponse_ST& result);
    void openChest();
    void AddItemRunaction();
    void onMoveEvent();
    void HideButton(bool visible);
    void drawAgain();

    const TavernDrawKind m_kind;
    const std::vector<UITavernResponse_ST> m_results;
    const Link<UITavernThree> m_tavern;
    Copies m_items, m_heroes;
    std::vector<Hold<Widget>> m_shown;  // one for each result
    size_t m_flying = 0;
    int m_waitsFor = 0;                 // the flight, and the hero who is looked at
};
