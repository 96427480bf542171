/*
 * Builds the world map as pages of eight chapter buttons joined by dotted curves, and opens a
 * chapter's stages when its button is pressed. initPageView works out from the last stage won how
 * far the player has come, and adds only the pages up to there. A press has to pass the level
 * check in buttonHeroEvent before selectGame adds the stage screen.
 */
#include "screens/pve/UIshijieditu1.h"

#include "engine/layout.h"
#include "screens/pve/UICopyMain.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

namespace {

constexpr int chaptersOfPage = 8, mostPages = 2, stagesOfChapter = 12;

// How far the path between two neighbours bows out, to its left.
constexpr float bends[mostPages][chaptersOfPage - 1] = {{40, 60, 120, -20, -150, -80, -60},
                                                        {40, 90, 120, -200, -100, 100, 250}};

// Lays dots along a quadratic Bézier curve from one button to the next. Its control point is the
// midpoint, moved by bend at a right angle to the straight line, so the curve itself leaves that
// line by no more than half of bend.
void addPointImage(Widget& map, Point from, Point to, float bend) {
    constexpr float gap = 25;
    const Point half = (to - from) * 0.5f, pull = from + half + half.unit().rotated(1.5707964f) * bend;
    // The step is the gap as a share of the straight distance: 25 of 200 gives 0.125 and so seven
    // dots, with none on the buttons themselves. The floor of 0.01 limits the number of dots for
    // buttons that lie far apart.
    const float step = std::max(gap / from.distance(to), 0.01f);
    for (int i = 1; float(i) * step < 1; ++i) {
        const float u = float(i) * step;
        auto& dot = make<Image>("image_sjdt1.png");
        dot.setSize({14, 14});
        dot.position = from * ((1 - u) * (1 - u)) + pull * (2 * u * (1 - u)) + to * (u * u);
        map.add(dot, 1);
    }
}

// The last campaign stage that was won.
int lastWon() {
    // An id is 400000 + 100 * chapter + stage. The first stage of chapter 1 is also the answer
    // when nothing has been won.
    int last = 400101;
    // The last match of the loop counts, so this relies on m_copyData giving its ids in rising
    // order.
    for (const auto& [id, stage] : account().m_copyData)
        if (id <= 404100 && stage.m_stars > 0) last = id;
    return last;
}

}  // namespace

bool UIshijieditu1::init() {
    for (const char* sheet : {"map10", "map20"}) QvCommon::AddSpriteFramesWithFile(sheet, false);
    if (!openLayout("shijieditu1", {.uiopen = false})) return false;
    closeOn("Button_back_0_1", backSound);
    at<Pages>("PageView_1").onTurn = [this] { turned(); };
    initPageView();
    return true;
}

void UIshijieditu1::onEnter() {  // also after the last victory of a chapter
    Screen::onEnter();
    NewHandManger::sharedNewHandManger()->tellStory(*this);
}

void UIshijieditu1::initPageView() {
    // For 400312 this gives chapter 3. Stage 12 is the end of it, so chapter 4 opens too if the
    // table has 400412.
    const int last = lastWon(), reached = last / 100 % 1000;
    const bool opensNext = last % 100 == stagesOfChapter && tables().checkpoints_sys.has(last + 100);
    const int next = opensNext ? reached + 1 : reached;
    // Counted from reached, not next: chapter 8 gives 8 / 8 + 1 = 2 pages, so the page of chapter
    // 9 is there even before that chapter opens.
    const int pages = std::min(mostPages, reached / chaptersOfPage + 1);
    for (int page = 0; page < pages; ++page) addPage(page, next);

    m_dots.takePattern(at("Image_2"));
    for (int i = 0; i < pages; ++i) m_dots.addTo(*m_layout).position = {float(360 - pages / 2 * 25 + 25 * i), 160};
    // Chapters count from 1 and pages from 0, hence next - 1: chapter 8 is on page 0, chapter 9 on
    // page 1. The clamp keeps a requested page within those that were built.
    const int present = m_number == -1 ? (next - 1) / chaptersOfPage : m_number;
    at<Pages>("PageView_1").turnTo(std::clamp(present, 0, pages - 1));
}

void UIshijieditu1::addPage(int page, int next) {
    Widget* const map = loadLayout("ui/map" + std::to_string(page + 1) + ".ExportJson");
    if (!map) return;
    Point before;
    for (int slot = 0; slot < chaptersOfPage; ++slot) {
        const int chapter = page * chaptersOfPage + slot + 1;
        Widget& button = map->at("Button_" + std::to_string(chapter));
        button.z = 100;
        button.tag = chapter;
        button.at("Image_26").visible = chapter == next;
        if (chapter <= next) press(button, [this, chapter] { buttonHeroEvent(chapter); });
        else {
            button.touchable = false;
            // The closed pictures are numbered 9 to 16 on the first page and 25 to 32 on the
            // second.
            button.setPicture("button_sj" + std::to_string(16 * page + 9 + slot) + ".png");
        }
        if (slot > 0) addPointImage(*map, before, button.position, bends[page][slot - 1]);
        before = button.position;
    }
    auto& pages = at<Pages>("PageView_1");
    // Moving the children by half of the spare width centres the map on the page. The dots are
    // children by now, so they move along with the buttons.
    for (Node* one : map->children()) one->position.x += (pages.size().width - map->size().width) / 2;
    pages.add(map);
}

void UIshijieditu1::turned() {
    for (int i = 0; i < m_dots.count(); ++i)
        m_dots[i].setPicture(i == at<Pages>("PageView_1").present() ? "image_sjdt2.png" : "image_sjdt3.png");
}

std::span<const GuideStep> UIshijieditu1::guideSteps() const {
    static constexpr auto to = [](int step, std::string_view chapter) { return GuideStep{.id = step, .press = chapter, .pointer = Arrow}; };
    static constexpr GuideStep steps[] = {
        to(8705, "Button_1"), to(8742, "Button_1"), to(8756, "Button_1"), to(8790, "Button_1"), to(8815, "Button_1"),
        to(8832, "Button_1"), to(8858, "Button_1"), to(8865, "Button_2"), to(8874, "Button_3")};
    return steps;
}

void UIshijieditu1::buttonHeroEvent(int chapter) {
    // The level demand of the chapter's first stage, 400301 for chapter 3, stands for the whole
    // chapter.
    const int level = tables().getConfigtab_checkpoints_sysDataST(400001 + 100 * chapter).level_demand;
    if (account().getUserLeve() < level) return toast(std::to_string(level) + words(10014));
    selectGame(chapter);
}

void UIshijieditu1::selectGame(int chapter) {
    UICopyMain* const stages = UICopyMain::create(UICopyMain::Chapter, chapter, 0);
    if (stages) stages->UpdateHeroInfos(LineUpMode::Chapters);
    add(stages);
}
