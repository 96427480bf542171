/*
 * Shows the player's page and holds changes back until it closes. The new name stays in the text
 * field and the new head in m_figure, where the head chooser puts it through updateFirgureView;
 * onExit then compares both with the account and sends only what differs. The sound switch is
 * apart from this and works at once.
 */
#include "scenes/maincity/UIUserDetails.h"

#include "app/LocalUserDataManger.h"
#include "net/ClientSocketManger.h"
#include "scenes/maincity/UItouxiangxuanze.h"
#include "scenes/maincity/UIUserDetails2.h"
#include "state/Shorthand.h"

bool UIUserDetails::init() {
    if (!openLayout("UserDetails")) return false;
    closeOn("buttonClose", closeSound);
    press("Button_dhm", [this] { add(UIUserDetails2::create()); });
    press("Button_ghtx", [this] { add(UItouxiangxuanze::create(m_figure)); });
    press("Button_yx", [this] {
        LocalUserDataManger& user = *LocalUserDataManger::shareLocalUserDataManger();
        user.switchSound();
        setEffectUI(user.isSoundOn());
    });
    AskField& name = typeAt(at<Text>("TextField_0"), 8);
    name.setText(account().m_name);
    press("button1_0", [&name] {
        // If no name could be drawn, what the player has typed stays.
        if (const std::string drawn = QvCommon::getRandomName(); !drawn.empty()) name.setText(drawn);
    });
    initView();
    return true;
}

void UIUserDetails::initView() {
    const AccountDataManger& player = account();
    const auto row = rules::levelRow(player.getUserLeve());
    const std::string level = words(10033);
    showVip(at("Image_10"), player.getUserVipLevel());
    at("text2_1_2").setText("ID:" + player.m_uid);
    at("text2_0").setText(std::to_string(row.hero_level_limit) + level);
    at("text2_4").setText(std::to_string(player.getUserLeve()) + level);
    at("text2_5").setText("%d/%d", player.m_exp, row.exp_upgrade);
    // Also sets m_figure to the present head. Without this it would still be 0 on closing and be
    // sent as a change.
    updateFirgureView(player.m_figure);
    setEffectUI(LocalUserDataManger::shareLocalUserDataManger()->isSoundOn());
}

void UIUserDetails::setEffectUI(bool on) { at("Button_yx").setPicture(on ? "button_16.png" : "button_17.png"); }

void UIUserDetails::updateFirgureView(int figure) {
    m_figure = figure;
    at("Image_13").setPicture(QvCommon::getIconStr(figure));
}

void UIUserDetails::onExit() {
    // Reads the text field, so it runs while the layout is still there, ahead of the base class.
    sendChanges();
    Screen::onExit();
}

void UIUserDetails::sendChanges() {
    const AccountDataManger& player = account();
    // The request has room for name and head together, so both are filled in each time. If both
    // were changed, the first message carries the old name with the new head and the second the
    // new name with the new head; a refused name then does not cost the player the head.
    const auto send = [this](const std::string& name) {
        Cmd::CreateRole_Request role;
        role.set_name(name);
        role.set_figure(m_figure);
        ClientSocketManger::sharedClientSocketManger()->send(role.SerializeAsString(), client_protocol::CP_UPDATE_ROLE);
    };
    const std::string typed = at("TextField_0").text();
    if (m_figure != player.m_figure) send(player.m_name);  // by itself: the new name may be refused
    // An emptied field counts as no change, and the old name stays.
    if (!typed.empty() && typed != player.m_name) send(typed);
}
