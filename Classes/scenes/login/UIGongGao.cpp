/*
 * Shows the stored announcements as one column of titles, dates and texts. The layout's three text
 * widgets serve as patterns: they are copied for each announcement, the heights are added up, and
 * the copies are placed once the total tells whether the list has to scroll.
 */
#include "scenes/login/UIGongGao.h"

#include "state/Shorthand.h"

bool UIGongGao::init() {
    if (!openLayout("GongGao", {.uiopen = false, .uiclose = false})) return false;
    closeOn("Button_ok", clickSound);
    follow("Slider_item", "ScrollView");
    initScrollView();
    return true;
}

void UIGongGao::initScrollView() {
    constexpr float view = 597;
    auto& list = at<ScrollArea>("ScrollView");
    Widget* const patterns[] = {&list.at("text_title"), &list.at("text_date"), &list.at("Label_des")};
    const Point first = patterns[0]->position;
    const float width = patterns[0]->size().width;

    std::vector<Widget*> texts;
    // Begins with the gap above the first line, so that the sum covers the list from its top edge.
    int height = int(view - first.y);
    for (const int id : tables().announcement.ids()) {
        const auto notice = tables().getConfigtab_announcementDataST(id);
        const std::string* const lines[] = {&notice.title, &notice.active_time, &notice.txt};
        for (int i = 0; i < 3; ++i) {
            Widget& text = patterns[i]->copy();
            if (i == 2) text.setSize({width, 0});
            text.setText(*lines[i]);
            texts.push_back(&text);
            height += int(text.size().height) + 5;
        }
    }
    for (Widget* pattern : patterns) pattern->visible = false;

    const bool scrolls = height > view - 1;
    at("Slider_item").visible = scrolls;
    list.setInnerSize({628, scrolls ? float(height) : view});
    // Positions count from the bottom, so a taller list lifts the first line by the surplus: a
    // height of 800 in a view of 597 adds 203.
    float y = first.y + (scrolls ? float(height) - view : 0);
    for (Widget* text : texts) {
        const float tall = text->size().height;
        text->position = {first.x, text == texts.front() ? y : float(int(y)) - tall / 2};
        y = float(int(y)) - tall - 5;
        list.add(text);
    }
}
