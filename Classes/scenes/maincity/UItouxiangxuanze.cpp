/*
 * Offers the heads of role_icon_data in a grid of four columns. A press on an icon only moves the
 * mark and m_number; the choice reaches the player's page with btn_sure, and btn_cancel drops it.
 */
#include "scenes/maincity/UItouxiangxuanze.h"

#include "scenes/maincity/UIUserDetails.h"
#include "state/Shorthand.h"

bool UItouxiangxuanze::init() {
    if (!openLayout("touxiangxuanze", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("btn_cancel", noSound);
    press("btn_sure", [this] {
        if (auto* const profile = as<UIUserDetails>(parent())) profile->updateFirgureView(m_number);
        close();
    }, noSound);
    press("Button_icon", [this](Widget& icon) { updateSelectIconView(icon.tag); }, noSound);
    follow("slider", "scrollView");
    // Comes before initScrollView, which takes the cell size from the pattern and fills the grid
    // with copies of it.
    m_icons.takePattern(at("panel_item"));
    initScrollView();
    return true;
}

void UItouxiangxuanze::initScrollView() {
    const std::vector<int> heads = tables().role_icon_data.ids();
    const Size cell = m_icons.pattern().size();
    auto& view = at<ScrollArea>("scrollView");
    // Rounds up to whole rows: 8 heads give 2, 9 give 3.
    view.setInnerSize({view.size().width, float((heads.size() + 3) / 4) * cell.height});
    m_icons.fill(view, heads, [&](Widget& icon, int id, int i) {
        // The button's tag tells the press which head is meant, the icon's tag tells
        // updateSelectIconView which one to mark.
        icon.tag = icon.at("Button_icon").tag = id;
        // Rows are counted down from the top while y grows upwards. Head 5 is in column 1 of row
        // 1: x is 0.9 cell widths, y two cell heights below the top.
        icon.position = {float(i % 4) * cell.width * 0.9f, view.innerSize().height - float(i / 4 + 1) * cell.height};
        icon.at("Button_icon").setPicture(QvCommon::getIconStr(id));
    });
    // A number below 12400, such as 0, selects 12400 instead.
    updateSelectIconView(std::max(m_number, 12400));
}

void UItouxiangxuanze::updateSelectIconView(int figure) {
    m_number = figure;
    for (int i = 0; i < m_icons.count(); ++i) m_icons[i].at("Image_9").visible = m_icons[i].tag == figure;
}
