/*
 * Shows a page for each VIP level from 0 to 15, opening at the player's own. The arrow buttons go
 * through turnTo, which clamps the level and turns the pages; the onTurn handler then hands the
 * page shown to showPageViewParent, which sets the numbers and arrows. init therefore fills the
 * pages and sets that handler before it calls turnTo.
 */
#include "screens/shop/UIVIPPanle.h"

#include "config/StrSplit.h"
#include "screens/shop/UIRecharge.h"
#include "state/Shorthand.h"

bool UIVIPPanle::init() {
    if (!openLayout("VIPPanle", {.uiopen = false})) return false;
    closeOn("Button_back_0", backSound);
    press("Button_z", [this] { turnTo(m_page - 1); });
    press("Button_y", [this] { turnTo(m_page + 1); });
    press("Button_45", [this] {
        parent()->add(UIRecharge::create());
        close();
    });
    refreshUI();
    initPageViewPageView_vipDetail();
    turnTo(account().getUserVipLevel());
    return true;
}

void UIVIPPanle::refreshUI() {
    at("BitmapLabel_62").setText(account().getUserVipLevel());
    setVipRateProgressBar(*m_layout);
}

void UIVIPPanle::setVipRateProgressBar(Widget& screen) {
    const int level = account().getUserVipLevel(), gained = account().m_vipExp;
    const int needed = tables().getConfigtab_vip_sysDataST(242001 + level).charge_demand;
    screen.at("vip_exp").visible = level < highestLevel;
    screen.at("vip_exp").setText("%d/%d", gained, needed);
    // The top level fills the bar, and a need of 0 leaves it empty instead of dividing by zero.
    // Otherwise the percentage is cut to a whole number: 50 of 300 gives 16.
    screen.at("bar_exp").percent = level >= highestLevel ? 100 : needed > 0 ? float(int(gained * 100.0 / needed)) : 0;
}

void UIVIPPanle::initPageViewPageView_vipDetail() {
    for (int level = 0; level <= highestLevel; ++level) {
        std::vector<std::string> lines;
        // The table text marks a line break with two characters, a backslash and an n, so it is
        // split there and joined with real line breaks.
        StrSplit::split(vipRow(level).vip_descrption, "\\n", lines);
        std::string text;
        for (const std::string& line : lines) text += line + "\n";
        at("Label_vipDetail" + std::to_string(level)).setText(text);
    }
    at<Pages>("PageView_vipDetail").onTurn = [this](Pages& pages) { showPageViewParent(pages.present()); };
}

void UIVIPPanle::turnTo(int level) {
    m_page = std::clamp(level, 0, highestLevel);
    at<Pages>("PageView_vipDetail").turnTo(m_page);
}

void UIVIPPanle::showPageViewParent(int level) {
    m_page = level;
    at("BitmapLabel_25").setText(level);
    at("Label_44_0").setText(level - 1);
    at("Label_44").setText(level + 1);
    at("Button_z").visible = level > 0;
    at("Button_y").visible = level < highestLevel;
}
