#include "screens/social/UIGoodfriend.h"

#include "screens/dialogs/UIPrompt.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

namespace {

Cmd::Simple_RoleList applications() {
    Cmd::Simple_RoleList list;
    if (!list.ParseFromString(QvCommon::GetFiendApllyStringFromFile())) log("the stored applications cannot be read");
    return list;
}
void store(const Cmd::Simple_RoleList& list) { QvCommon::SetFiendApllyStringToFile(list.SerializeAsString()); }

}  // namespace

bool UIGoodfriend::getHaveApllyRequest() { return applications().list_size() > 0; }

bool UIGoodfriend::init() {
    if (!openLayout("Goodfriend", {.uiopen = false, .uiclose = false})) return false;
    closeOn("Button_back", backSound);
    press("Button_hylb", [this] { load(Friends); });
    press("Button_hysq", [this] { load(Applications); });
    press("Button_86", [this](Widget& button) { answer(button, true); }, noSound);
    press("Button_87", [this](Widget& button) { answer(button, false); }, noSound);
    press("btn_delete", [this](Widget& button) { add(UIPrompt::create_delete_friend(button.note)); }, noSound);
    cardsOnHeads();
    m_friends.takePattern(at("Panel_01").at("dk_01"));
    m_applicants.takePattern(at("Panel_02").at("dk_01"));

    reply<Cmd::Simple_RoleList>(CP_LOAD_FRIEND, "friends:\n%s", [this](const auto&) { RefreshPanel(); });
    reply<Cmd::Simple_RoleList>(CP_LOAD_FRIEND_APPLY, "friend apply %s\n", [this](const Cmd::Simple_RoleList& list) {
        Cmd::Simple_RoleList all = applications();
        all.MergeFrom(list);
        if (list.list_size() > 0) store(all);
        RefreshPanel();
    });
    reply<Cmd::Simple_Role>(CP_ACCEPT_FRIEND, "a new friend:\n%s", [this](const Cmd::Simple_Role& role) {
        Cmd::Simple_RoleList left = applications();
        const auto gone = std::ranges::remove(*left.mutable_list(), role.uid(), &Cmd::Simple_Role::uid);
        left.mutable_list()->erase(gone.begin(), gone.end());
        store(left);
        RefreshPanel();
    });
    RefreshPanel();
    return true;
}

void UIGoodfriend::onEnter() {
    LayoutScreen::onEnter();
    load(Friends);
}

void UIGoodfriend::load(Tab tab) {
    m_tab = tab;
    ask(tab == Friends ? CP_LOAD_FRIEND : CP_LOAD_FRIEND_APPLY);
}

void UIGoodfriend::RefreshPanel() {
    const bool friends = m_tab == Friends;
    at("Panel_01").visible = friends;
    at("Panel_02").visible = !friends;
    at("Button_hylb").setPicture(friends ? "button_23.png" : "button_24.png");
    at("Button_hysq").setPicture(friends ? "button_24.png" : "button_23.png");
    if (friends) showPeople(m_friends, "Panel_01", account().m_friends);
    else showPeople(m_applicants, "Panel_02", applications().list());
    at("Label_16").setText(words(10127) + std::to_string(account().m_friends.size()) + "/100");
    at("red").visible = getHaveApllyRequest();
}

template <class People> void UIGoodfriend::showPeople(Copies& rows, std::string_view panel, const People& people) {
    at(panel).at("text_empty").visible = people.empty();
    rows.fill(at(panel).at("scrollview"), people, [this](Widget& row, const Cmd::Simple_Role& role, int i) {
        showHead(row, role.uid(), role.figure());
        row.at("Label_14").setText(role.rolename());
        row.at("Label_05").setText(role.mclv());
        for (const char* name : {"Button_86", "Button_87", "btn_delete"}) {
            Widget* const button = row.find(name);
            if (!button) continue;
            button->tag = i;
            button->note = role.uid();
        }
    });
}

// A refusal stays between the player and the device.
void UIGoodfriend::answer(const Widget& button, bool agree) {
    Cmd::Simple_RoleList left = applications();
    if (button.tag < 0 || button.tag >= left.list_size()) return;
    Cmd::TemplateStr_Request request;
    request.set_id(button.note);
    if (agree && !ask(CP_ACCEPT_FRIEND, request)) return;
    left.mutable_list()->DeleteSubrange(button.tag, 1);
    store(left);
    RefreshPanel();
}

void UIGoodfriend::unanswered(int) { RefreshPanel(); }
