/*
 * Shows the month's rewards in 31 cells and lets the player take the one that is due. The cells
 * are built on opening and again on each reply to CP_LOAD_SIGN, from table rows and the account's
 * sign state. A press on the due cell sends CP_SIGN; a reply with state 1 renews the marks and
 * opens UIRegisterOK on the row of that day. Cells count from 0, the days in the server's reply
 * from 1.
 */
#include "screens/social/UIRegister.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"
#include "engine/clock.h"
#include "screens/social/UIRegisterOK.h"
#include "state/Shorthand.h"

using namespace client_protocol;

namespace {

constexpr int days = 31;  // whatever the month: they are steps, not dates

int month() { return Clock::local(Clock::seconds()).month; }
// The day counts from 0: in May (5 - 1) % 3 is 1, so the first cell has row 610100 + 31 + 0 =
// 610131.
int rowOf(int day) { return 610100 + (month() - 1) % 3 * days + day; }  // every third month has the same rewards

}  // namespace

bool UIRegister::init() {
    if (!openLayout("Register", {.uiopen = false})) return false;
    closeOn("btn_close_0", backSound);
    Widget& pattern = at("Button_cl_0");
    press(pattern, [this](Widget& day) { sign(day); });
    tipOn(pattern);
    m_days.takePattern(pattern);
    follow("Slider_3_0", "ScrollView_allItem");
    initRegisterLayout();
    reply<Cmd::Sign>(CP_LOAD_SIGN, "sign: %s", [this](const auto&) { initRegisterLayout(); });
    reply<Cmd::Sign_Response>(CP_SIGN, "[UIRegister::reciveDataHandler]:\n%s",
                              [this](const Cmd::Sign_Response& reward) { signedIn(reward); });
    return true;
}

void UIRegister::load() { ask(CP_LOAD_SIGN); }

void UIRegister::initRegisterLayout() {
    at("text2_3_0_0").setText(std::to_string(month()) + words(10308));
    // A reply runs this again on a filled calendar, so the old cells have to go before new ones
    // are added.
    m_days.clear();
    for (int i = 0; i < days; ++i) {
        const auto row = tables().getConfigtab_sign_data_sysDataST(rowOf(i));
        SimpleItemData_ST reward{row.item_reward_id, row.item_num};
        // Gold goes before diamonds, and both before the item, so a cell names one reward even
        // when its row has several.
        if (row.gold_reward > 0) reward = {100110, row.gold_reward};
        else if (row.diamond_reward > 0) reward = {100109, row.diamond_reward};
        const int hero = rules::heroOf(reward.itemId);
        Widget& day = m_days.addTo(at("ScrollView_allItem"));
        day.tag = reward.itemId;
        TableTypeUtil::showGoods(day.at("Image_45"), day.at("Image_31"), hero ? hero : reward.itemId);
        day.at("Label_32").visible = reward.count != 1;
        day.at("Label_32").setText(TableTypeUtil::shortCount(reward.count));
        day.at("Image_16").visible = row.vip_multiple > 1;
        day.at("Label_17").setText("V%d", row.vip_level);
        day.at("Label_17_0").setText(StrSplit::numberToChinese(row.vip_multiple) + words(10309));
    }
    m_days.placeInRows(5, {6, 16});
    showSigned();
}

void UIRegister::showSigned() {
    const int done = account().m_signedDays;
    at("text2_5_0").setText(words(10307) + std::to_string(done) + words(10261));
    // With m_signIndex 4 and state 0 the cell at 3 is due. With another state -1 matches no cell,
    // and so no press gets through sign().
    const int due = account().m_signState == 0 ? account().m_signIndex - 1 : -1;
    for (int i = 0; i < days; ++i) {
        m_days[i].at("Image_66").visible = i < done;
        m_days[i].at("Image_due").visible = i == due;
    }
}

void UIRegister::sign(Widget& day) {
    if (day.at("Image_due").visible) ask(CP_SIGN);
}

void UIRegister::signedIn(const Cmd::Sign_Response& reply) {
    if (reply.state() != 1) return;
    const int day = reply.index();
    // A number outside 1 to 31 would lead rowOf() to a row of another month or to none.
    if (day < 1 || day > days) return log("[UIRegister::reciveDataHandler] error idx < 0 || idx >= m_buttons.size()");
    showSigned();
    add(UIRegisterOK::create(rowOf(day - 1)));
}
