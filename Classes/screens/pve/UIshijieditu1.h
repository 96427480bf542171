#pragma once

#include "ui/Screen.h"

// The world map: pages of eight chapters along a path, open as far as the player has come.
class UIshijieditu1 : public Screen<UIshijieditu1> {
public:
    explicit UIshijieditu1(int page = -1) { m_number = page; }  // -1: where the player stands
    bool init() override;
    void onEnter() override;
    void selectGame(int chapter);

private:
    std::span<const GuideStep> guideSteps() const override;
    void initPageView();
    void addPage(int page, int next);  // next: the chapter where the player stands
    void buttonHeroEvent(int chapter);
    void turned();
    Copies m_dots;
};
