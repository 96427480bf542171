/*
 * Lays out a scrolling catalogue of heroes in sections, legends first, then those with 2, 1 and 0
 * stars. initScrollview places the titles and the cells in one go, while showRow runs again and
 * again to add the figures, a row's worth of cells per call. The tag of a cell holds its hero id
 * and ties these steps together: showRow takes the figure from it, and a press takes the card to
 * open.
 */
#include "screens/hero/UIyingxiongpu.h"

#include "engine/figure.h"
#include "screens/hero/UIxiangqing.h"
#include "state/Shorthand.h"

#include <algorithm>

namespace {

constexpr int columns = 3;
constexpr float cellWidth = 180, rowHeight = 226, firstHeading = 40;

struct Section {
    int stars;  // more than the first; legends have any number
    std::vector<int> heroes{};
    // Rounds up to whole rows: 4 heroes give (4 + 2) / 3 = 2 rows, so 452. An empty section has
    // height 0.
    float height() const { return float((int(heroes.size()) + columns - 1) / columns) * rowHeight; }
};

std::vector<Section> sections() {
    constexpr int legends[] = {1009, 1017, 1024, 1027, 1028, 1030}, legendary = -1, lastHero = 1099;
    std::vector<Section> all{{legendary}, {2}, {1}, {0}};
    for (const int id : tables().card_attribute_sys.ids()) {
        // This ends the loop instead of skipping one row, so it counts on the ids coming in
        // ascending order.
        if (id > lastHero) break;
        const bool isLegend = std::ranges::count(legends, id) > 0;
        const int stars = isLegend ? legendary : tables().getConfigtab_card_attribute_sysDataST(id).hero_star;
        const auto section = std::ranges::find(all, stars, &Section::stars);
        // A hero who is no legend and whose stars match no section, 3 for example, does not appear
        // in the catalogue.
        if (section != all.end()) section->heroes.push_back(id);
    }
    return all;
}

}  // namespace

bool UIyingxiongpu::init() {
    if (!openLayout("yingxiongpu", {.uiopen = false, .uiclose = false})) return false;
    closeOn("Button_back", backSound);
    follow("Slider_1_0", "ScrollView_HeroList_0");
    initScrollview();
    every(0, &UIyingxiongpu::showRow);  // all at once would stop the game
    return true;
}

void UIyingxiongpu::initScrollview() {
    m_cells.takePattern(at("Image_30"));
    const auto all = sections();
    const float heading = at("Image_122").size().height;
    float height = firstHeading;
    // One and a half headings per section must match the step of y at the end of the loop below.
    // Half a heading is taken off afterwards, which leaves a quarter of one under the last row.
    for (const Section& section : all) height += section.height() + heading * 1.5f;
    height -= heading / 2;
    auto& list = at<ScrollArea>("ScrollView_HeroList_0");
    list.setInnerSize({list.size().width, height});

    float y = height - firstHeading;  // the middle of the heading
    for (const Section& section : all) {
        Widget& title = at(section.stars < 0 ? "Image_122" : "Image_122_0").copy();
        title.visible = true;
        title.position = {list.size().width / 2, y};
        if (section.stars >= 0) {
            title.at("star_2").visible = section.stars == 2;
            title.at("star_0").visible = section.stars > 0;
            if (section.stars == 1)
                for (const char* star : {"star_0", "star_1"}) title.at(star).position.x += 21;
        }
        list.add(title);
        for (int i = 0; const int hero : section.heroes) {
            // The hero with i = 4 comes to column 1 and row 1: x is 180 + 90 = 270, and y lies 1.5
            // rows, or 339, below the start of the cells. That start is three quarters of a
            // heading under the middle of the title.
            addHero(hero, {float(i % columns) * cellWidth + cellWidth / 2,
                           y - heading * 0.75f - (float(i / columns) + 0.5f) * rowHeight});
            ++i;
        }
        y -= heading * 1.5f + section.height();
    }
}

void UIyingxiongpu::addHero(int hero, Point place) {
    Widget& cell = m_cells.addTo(at("ScrollView_HeroList_0"));
    cell.tag = hero;
    cell.position = place;
    cell.at("Label_12").setText(tables().getConfigtab_card_attribute_sysDataST(hero).hero_name);
    press(cell, [this](Widget& sender) { add(UIxiangqing::create(sender.tag, true)); }, noSound);
}

void UIyingxiongpu::showRow() {
    for (int i = 0; i < columns; ++i) {
        // m_figures lives on between the calls and walks the cells in the order in which addHero
        // made them. When their number is a multiple of three, one more call comes that does
        // nothing but cancel.
        if (m_figures == m_cells.count()) return cancel(&UIyingxiongpu::showRow);
        Widget& cell = m_cells[m_figures++];
        const std::string name = std::to_string(cell.tag);
        QvCommon::AddArmatureResToOpenUi(m_uiName, name);
        auto& figure = make<Figure>(name);
        figure.position = {cell.size().width / 2, 68};
        figure.scale = 0.68f;
        cell.add(figure);
        if (account().getHeroNetIDWithConfigID(cell.tag)) figure.play("Stand");
        else figure.colour = black;
    }
}
