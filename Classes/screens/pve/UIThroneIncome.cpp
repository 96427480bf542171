/*
 * Lists the hires stored in the account, one row each, and collects what they brought in with a
 * single request. The list is drawn from the stored data at once and again when the reply to
 * CP_LOAD_COMMISSION arrives. Each drawing sets m_hasIncome, which decides whether collect asks
 * the server or only shows a toast.
 */
#include "screens/pve/UIThroneIncome.h"

#include "state/Shorthand.h"

using namespace client_protocol;

bool UIThroneIncome::init() {
    if (!openLayout("Mongwang_yongjin", {.comesBack = false})) return false;
    closeOn("Button_22", backSound);
    press("Button_95_0", [this] { collect(); });
    follow("Slider_3_0", "ScrollView_23");
    m_rows.takePattern(at("Image_2_0"));
    initIncomeData();
    reply<Cmd::Hire_list>(CP_LOAD_COMMISSION, "CP_LOAD_COMMISSION bug item:%s", [this](const auto&) { initIncomeData(); });
    reply<Cmd::ConsumeItem>(CP_RECEIVE_COMMISSION, "CP_RECEIVE_COMMISSION bug item:%s", [this](const Cmd::ConsumeItem&) {
        // The list is emptied by hand here, without reading the account again.
        m_rows.clear();
        at("Label_empty").visible = true;
        toast(words(10352));
    });
    return true;
}

void UIThroneIncome::load() { ask(CP_LOAD_COMMISSION); }

void UIThroneIncome::initIncomeData() {
    const std::vector<HireRoleData_ST> hires = account().getThroneIncomeData();
    m_hasIncome = !hires.empty();
    at("Label_empty").visible = !m_hasIncome;
    m_rows.refill(at("ScrollView_23"), hires, [](Widget& row, const HireRoleData_ST& hire, int) {
        row.at("Image_13").setPicture(QvCommon::getIconStr(hire.m_figure));
        row.at("txt_1").setText(hire.m_roleName);
        row.at("txt_clip").setText(hire.m_level);
        row.at("Label_19").setText(hire.m_gold);
    });
}

void UIThroneIncome::collect() {
    if (m_hasIncome) ask(CP_RECEIVE_COMMISSION);
    else toast(words(10351));
}
