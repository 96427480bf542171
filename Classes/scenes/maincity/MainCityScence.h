#pragma once

#include "engine/figure.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// A hero who walks about the city and sometimes says something.
struct HERO {
    Link<Figure> armature;
    Link<Image> bubble;
    int pathIndex = 0;
    bool talkNext = true, forward = true;
    int heroId = 0;
    std::vector<Point> path;
    std::vector<std::string> lines;
};

// The hub of the game: the player's block, the buildings that open everything, red points where something waits, and the
// heroes of the line-up in the streets. Screens that are opened here are its children.
class MainCityScence : public Screen<MainCityScence>, public ServerTalk {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void load() override;

    void setUserDataText();
    void openUI(std::string name);              // what a press on the widget of that name does

    // Red points (CityRedPoints.cpp).
    void setRedPoint();                         // all
    void updateRedPoint(int kind);              // one of MainCityRedPointKind

    // The heroes in the streets (WalkingHeroes.cpp).
    void initHeroST(std::vector<std::string> heroIds);  // five, "0" for nobody
    void heroLoad();                            // to the first places of their ways

    // The new player's guide (CityGuide.cpp).
    void showNewHandUI() override;
    void gotoNextNewHandStep(int step) override;

    void reciveDataHandler(std::string& body, int cmd, bool isPush) override;

private:
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;
    void loadRes();
    void initWidgets();
    void buttonLoad();
    void setCloudy();
    Figure& effect(const char* name, Node& building, Point place, int z, float scale = 1);
    void buttonEvent(Widget& sender, TouchPhase phase);
    bool isLeft() const { return !m_layout || m_layout->parent() != this; }  // a battle has taken the city's children away

    void updateEnergy();
    void onUserDataChange(std::string name, Object* kind);
    void tellOfNewLevel();
    void noticeNewDay();
    void onMainTeamChange(std::string name, Object* editor);

    // What the server says (CityReplies.cpp).
    void takeReplies();
    void recharged(const Cmd::Recharge& result);
    void granted(const Cmd::BuItem& items);
    static bool isOpen(const std::string& screen);
    void openScreen(const std::string& screen, int z = 0, const std::string& told = "0");

    void initHeroWalk();
    void heroMove(HERO& hero, float duration);
    void walk(int walker, float duration);
    void sortByDepth();
    Figure& getArmature(const std::string& heroId);

    std::vector<HERO> m_walkers;
    static int m_lastDay;                       // of the month, when the city was last on show
};
