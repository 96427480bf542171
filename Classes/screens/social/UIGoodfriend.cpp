/*
 * Shows friends and applicants in two panels of one screen. A press on a tab only notes the choice
 * and asks the server; RefreshPanel switches the panels when refreshUI or unanswered calls it, so
 * the old tab stays visible until then. Each row keeps the player's uid in the notes of its
 * buttons, which is all that answering, deleting or opening a card needs.
 */
#include "screens/social/UIGoodfriend.h"

#include "screens/dialogs/UIPrompt.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIGoodfriend::getHaveApllyRequest() { return AccountDataManger::applications().list_size() > 0; }

bool UIGoodfriend::init() {
    if (!openLayout("Goodfriend", {.uiopen = false, .uiclose = false})) return false;
    closeOn("Button_back", backSound);
    press("Button_hylb", [this] { turnTo(Friends); });
    press("Button_hysq", [this] { turnTo(Applications); });
    press("Button_86", [this](Widget& button) { answer(button.note, true); }, noSound);
    press("Button_87", [this](Widget& button) { answer(button.note, false); }, noSound);
    press("btn_delete", [this](Widget& button) { add(UIPrompt::create_delete_friend(button.note)); }, noSound);
    cardsOnHeads();
    // Both panels have a child named dk_01, so each pattern must be looked up through its own
    // panel.
    m_friends.takePattern(at("Panel_01").at("dk_01"));
    m_applicants.takePattern(at("Panel_02").at("dk_01"));
    RefreshPanel();
    return true;
}

void UIGoodfriend::onEnter() {
    LayoutScreen::onEnter();
    load();
}

void UIGoodfriend::load() {
    // Friends are asked for on both tabs, because the count in Label_16 is shown on both.
    ask(CP_LOAD_FRIEND);
    if (m_tab == Applications) ask(CP_LOAD_FRIEND_APPLY);
}

void UIGoodfriend::turnTo(Tab tab) {
    m_tab = tab;
    load();
}

void UIGoodfriend::RefreshPanel() {
    const bool friends = m_tab == Friends;
    at("Panel_01").visible = friends;
    at("Panel_02").visible = !friends;
    at("Button_hylb").setPicture(friends ? "button_23.png" : "button_24.png");
    at("Button_hysq").setPicture(friends ? "button_24.png" : "button_23.png");
    if (friends) showPeople(m_friends, "Panel_01", account().m_friends);
    else showPeople(m_applicants, "Panel_02", AccountDataManger::applications().list());
    at("Label_16").setText(words(10127) + std::to_string(account().m_friends.size()) + "/100");
    at("red").visible = getHaveApllyRequest();
}

// A template because the friends and the applications come in containers of different types, both
// holding Simple_Role.
template <class People> void UIGoodfriend::showPeople(Copies& rows, std::string_view panel, const People& people) {
    at(panel).at("text_empty").visible = people.empty();
    rows.refill(at(panel).at("scrollview"), people, [this](Widget& row, const Cmd::Simple_Role& role, int i) {
        showHead(row, role.uid(), role.figure());
        row.at("Label_14").setText(role.rolename());
        row.at("Label_05").setText(role.mclv());
        for (const char* name : {"Button_86", "Button_87", "btn_delete"}) {
            // The two kinds of row need not have the same buttons, so a missing one is passed
            // over.
            Widget* const button = row.find(name);
            if (!button) continue;
            button->tag = i;
            button->note = role.uid();
        }
    });
}

// A refusal stays between the player and the device.
void UIGoodfriend::answer(const std::string& uid, bool agree) {
    Cmd::TemplateStr_Request request;
    request.set_id(uid);
    // Agreeing changes nothing here until the server's answer brings a refresh. A refusal sends
    // nothing, so it has to drop the application and redraw at once.
    if (agree) return void(ask(CP_ACCEPT_FRIEND, request));
    Cmd::Simple_RoleList refused;
    refused.add_list()->set_uid(uid);
    account().dropApplications(refused);
    RefreshPanel();
}
