#pragma once

#include "engine/widget.h"

// The comic that opens an account's first entry: five pages, each out of the dark, and a button that skips them. It ends in
// the main city.
class StorySceneLayer : public engine::Node {
public:
    static StorySceneLayer* create();
    bool init() override;
    void onExit() override;
    static void GotoMaincity();
    static void gotoStoryWar();  // by way of the tutorial battle
    void ShowBlackScreen();      // which clears in three seconds

    // --- nothing calls these (spare/UncalledMethods.cpp): lines that rise over the pages
    void showTxt(int line);      // 0 to 3, each followed by the next; the page turns after the last
    void showNext();

private:
    void GotoStoryStep();
    void nextStep();
    void dragonPage(engine::Node& page);
    void monstersPage(engine::Node& page);
    void heroesPage(engine::Node& page);
    void newsPage(engine::Node& page);
    void stampPage(engine::Node& page);
    engine::Image& picture(engine::Node& page, const char* file, engine::Point place);
    engine::Node& figure(engine::Node& page, const char* name, engine::Point place);

    engine::Link<engine::Widget> m_layout;
    engine::Link<engine::Image> m_background;
    engine::Link<engine::Shade> m_curtain;
    engine::Link<engine::Node> m_page;
    engine::Point m_centre;
    int m_step = 0, m_line = 0;
    std::vector<engine::Link<engine::Widget>> m_lines;
};
