/*
 * Loads the open activities and shows the goals of the chosen one. The requests run in a chain:
 * the achievement reply asks for the status, and only the status reply builds the strip of
 * buttons. Building it picks an activity through onSelectShow, which fills the texts and the
 * goals. m_selected outlives a reload, so the same activity stays chosen while it is open.
 */
#include "screens/social/UIActivity.h"

#include "app/TableTypeUtil.h"
#include "net/client_protocol.h"
#include "state/ActiveManage.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIActivity::init() {
    QvCommon::AddSpriteFramesWithFile("Activity_extra", false);
    if (!openLayout("Activity", {.comesBack = false})) return false;
    closeOn("Button_back", backSound);
    press("Button_left", [this] { turnPage(-1); });
    press("Button_right", [this] { turnPage(1); });
    press("Button_fchl", [this](Widget& button) {
        // A press on the activity already shown is ignored, which spares a rebuild of its goals.
        if (button.tag != m_selected) onSelectShow(button.tag, button.position);
    });
    press("Button_finish", [this](Widget& button) { ask(CP_TAKE_ACHIEVEMENT, button.tag); });
    tipOn(at("Image_1"));
    m_buttons.takePattern(at("Button_fchl"));
    m_rewards.takePattern(at("tubiao"));
    m_goals.takePattern(at("activeItem"));
    follow("Slider_item", "ListView_38");

    reply<Cmd::Achievement_List>(CP_LOAD_ACHIEVEMENT, "client_protocol::CP_LOAD_ACHIEVEMENT:\n %s", [this](const auto&) { ask(CP_LOAD_STATUS); });
    reply<Cmd::RoleStatus>(CP_LOAD_STATUS, "[CP_LOAD_STATUS]:\n%s", [this](const auto&) { initActivityScrollView(); });
    reply<Cmd::ItemList>(CP_TAKE_ACHIEVEMENT, "client_protocol::CP_TAKE_ACHIEVEMENT:\n %s", [this](const auto&) { taken(); });
    load();
    return true;
}

void UIActivity::load() { ask(CP_LOAD_ACHIEVEMENT); }

void UIActivity::close() {
    Screen::close();
    ObjectMassageManger::userDataChange();
}

// As far as the strip shows at once, so that no activity is passed over.
void UIActivity::turnPage(int by) {
    ScrollArea& strip = at<ScrollArea>("ScrollView");
    const float view = strip.size().width, room = strip.innerSize().width - view;
    // The inner position goes below zero as the strip moves on, so subtracting it adds the
    // distance already scrolled. With a view of 600, an inner width of 1600 and a position of
    // -200, one page forward is (600 + 200) * 100 / 1000 = 80 percent. A strip that fits its view
    // has no room and must not reach the division.
    if (room > 0) strip.scrollTo((float(by) * view - strip.innerPosition().x) * 100 / room, 0.1f, Pace::SlowingDown);
}

void UIActivity::initActivityScrollView() {
    constexpr float step = 160;
    const Point first = m_buttons.pattern().position;
    ScrollArea& strip = at<ScrollArea>("ScrollView");
    m_buttons.clear();
    for (const int id : ActiveManage::shareActiveManage()->getAllType()) {
        const auto activity = tables().getConfigtab_activity_manage_sysDataST(id);
        if (activity.activity_icon == "-1") continue;
        Widget& button = m_buttons.addTo(strip);
        // The count already includes this button, hence the minus one. Counting buttons rather
        // than ids means an activity skipped for its icon leaves no gap.
        button.position.x += step * float(m_buttons.count() - 1);
        button.tag = id;
        button.setPicture(activity.activity_icon);
        button.at("title").setPicture(activity.activity_title_ico);
        button.at("img_red").visible = ActiveManage::shareActiveManage()->isTypeFinish(id);
    }
    // Leaves as much room after the last button as before the first: three buttons starting at 80
    // need 160 + 320 = 480.
    strip.setInnerSize({2 * first.x + step * float(m_buttons.count() - 1), strip.size().height});
    if (!m_buttons.count()) return;
    int chosen = 0;  // the one that was looked at, if it is still open
    // If no button carries m_selected, the index stays 0 and the first activity is shown. The
    // return above guarantees that there is one.
    for (int i = 0; i < m_buttons.count(); ++i)
        if (m_buttons[i].tag == m_selected) chosen = i;
    onSelectShow(m_buttons[chosen].tag, m_buttons[chosen].position);
}

void UIActivity::onSelectShow(int activityId, Point position) {
    m_selected = activityId;
    const auto activity = tables().getConfigtab_activity_manage_sysDataST(activityId);
    at("Label_3").setText(activity.activity_name);
    at("Label_1").setText(activity.activity_details);
    at("Label_2").setText(activity.bubbling_txt);
    at("Image_sel").visible = true;
    at("Image_sel").position = position;
    initListView();
}

void UIActivity::initListView() {
    constexpr float step = 122;  // between two rewards
    m_rewards.clear();
    m_goals.fill(at("ListView_38"), ActiveManage::shareActiveManage()->getTypeActive(m_selected),
                 [this](Widget& row, const UIActiveDataST& goal, int) {
        row.at("Label_title").setText(goal.m_text);
        row.at("Image_36").visible = goal.m_claimed;
        // A goal still open shows neither the mark nor the button, a reached one the button, and a
        // claimed one only the mark.
        row.at("Button_finish").visible = goal.m_reached && !goal.m_claimed;
        row.at("Button_finish").tag = goal.m_goalId;
        for (int slot = 0; const SimpleItemData_ST& reward : goal.m_rewards) {
            Widget& icon = m_rewards.addTo(row);
            icon.position.x += step * float(slot++);
            // init put the tip on this widget of the pattern, and the tag gives the item id.
            icon.at("Image_1").tag = reward.itemId;
            TableTypeUtil::showGoods(icon, icon.at("Image_1"), reward.itemId);
            icon.at("Label_05_1").setText("X" + TableTypeUtil::shortCount(reward.count));
        }
        // A goal without rewards shows its text in a larger area instead of the title. The title's
        // colour must be read before Image_12 leaves the row, because the title goes with it.
        if (!goal.m_rewards.empty()) return;
        Text& text = make<Text>(goal.m_text, 25);
        text.area = {500, 120};
        text.alignY = 0.5f;
        text.position = {265, 75};
        text.colour = row.at("Label_title").colour;
        row.at("Image_12").leave();  // with the title, which stands on it
        row.add(text);
    });
}

// --- claiming

void UIActivity::taken() {
    // The goals are filled again, but the strip is kept and only its red marks are renewed, so its
    // buttons and scroll position stay as they are.
    initListView();
    toast(words(10013), 100);
    for (int i = 0; i < m_buttons.count(); ++i)
        m_buttons[i].at("img_red").visible = ActiveManage::shareActiveManage()->isTypeFinish(m_buttons[i].tag);
}
