#pragma once

#include "engine/figure.h"
#include "state/LineUpData.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The line-up editor: five positions in front, the owned heroes below, the saved line-ups between them. A tap puts a
// hero on or takes it off; held, it is dragged. Every change by the player goes into the current line-up; all are
// stored when the editor leaves. Who opens it says for which mode:
//     UiCamp* const editor = UiCamp::create();
//     editor->setCamp(LineUpMode::Tower);
//     add(editor);
class UiCamp : public Screen<UiCamp>, public ServerTalk {
public:
    static BaseUILayer* createFromManger(Object* mode);  // a text such as "rw03"
    void setCamp(LineUpMode mode);                       // the choice of this mode is shown, and stored at the end

    // Nothing calls this (spare/UncalledMethods.cpp): a saved line-up by its id, 100 to 109. False: nothing is touched.
    static bool GetCampInfoByID(int id, std::string& name, std::vector<std::string>& heroIds);

    bool init() override;
    void onEnter() override;
    void onExit() override;
    Object* getUIConfData() override { return nullptr; }

    const std::vector<std::string>& getCamp();  // the hero of each position, "" where there is none
    void showNewHandUI() override;

private:
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;
    enum Filter { All = 1, Melee, Ranged };

    // Heroes and positions (UiCamp.cpp).
    void scrollViewInit();
    void setImageItem(Widget& item, const std::string& id);
    void setLevelAndStar(Widget& widget, int level, int star);
    Widget& position(int index) { return at(formatted("imageHero%d", index + 1)); }
    Figure* standing(int index);
    Figure* standing(const std::string& id);
    Figure& figureOf(const std::string& id);
    bool initStandHero(const std::string& id);  // on the first free position that suits the hero
    void setStandHero(int position, const std::string& id);
    int delStandHero(const std::string& id);    // where it stood, or -1
    void replaceStandHero(const std::string& id, Point drop, int from = -1);
    void setSigned(const std::string& id, bool on);
    void updateFightStrengthTotal();
    bool isLastStanding();                      // with a toast when it is

    void heroButtonEvent(Widget& button, TouchPhase phase);
    bool onTouchBegan(Node& figure, const Touch& touch);
    void onTouchMoved(Node& figure, const Touch& touch);
    void onTouchEnded(Node& figure, const Touch& touch);
    void onTouchCancelled(Node& figure);
    void buttonLongEvent();
    void dropFloatingHero(Point place);

    // Saved line-ups, buttons and leaving (UiCampLineUps.cpp).
    void buttonInit();
    void setFilter(Filter filter);
    void GetAllCampInfo();
    void scrollViewInitLineUp();
    void scrollToCurrent();
    void SetCurIndex(int slot);
    void ClearCurCamp();
    void DoAdd();
    void DoDelete();
    void DoRename(const std::string& name);
    void LineupOneKey();
    void onStartClosedUIEvent();
    void serverHasTeam();

    LineUpMode m_mode = LineUpMode::None;                  // None: nothing remembers the choice
    bool m_isStored = true;                                // on leaving; main and arena team: once the server has them
    std::vector<LineUpData> m_lineUps;
    int m_slot = 0;
    Copies m_tabs;

    std::vector<std::string> m_heroes, m_melee, m_ranged;  // owned, the main team first, then the strongest
    std::vector<std::string> m_front, m_back;              // the same by where they fight
    std::vector<std::string> m_camp;
    Filter m_filter = All;
    Copies m_items;

    Action m_longPress;
    std::string m_pressedHero;
    Point m_touchStart;
    bool m_dragging = false, m_isTap = false;
    bool m_longPressBlocked = false;
    bool m_byPlayer = false;                               // changes go into the current line-up
    bool m_quiet = true;                                   // placing a hero plays no voice
    int m_voice = 0;
};
