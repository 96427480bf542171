/*
 * Takes a name, typed or drawn at random, and a head, and passes both to the running login screen.
 * Each head's panel carries its table id as tag; selectItem remembers the panel, and okAddItem
 * reads the tag from it.
 */
#include "scenes/login/UILv2Interface01.h"

#include "scenes/login/UIDenglu.h"
#include "state/Shorthand.h"

bool UILv2Interface01::init() {
    if (!openLayout("Lv2Interface01", {.comesBack = false})) return false;
    AskField& name = typeAt(at<Text>("TextField"), 8);
    name.onBegin = [](AskField& asked) { asked.setText(""); };
    press("button1", [&name] { name.setText(QvCommon::getRandomName()); });
    press("button2", [this] { okAddItem(); });
    initView();
    return true;
}

void UILv2Interface01::initView() {
    // A choice exists from the start; the row whose id is the creation number replaces it below.
    selectItem(at("Panel_item_1"));
    for (const int id : tables().role_icon_data.ids()) {
        const auto head = tables().getConfigtab_role_icon_dataDataST(id);
        // The row names its place: loading_show 3 belongs to "Panel_item_3". Rows without a panel
        // are skipped.
        Widget* const panel = m_layout->find("Panel_item_" + std::to_string(head.loading_show));
        if (!panel) continue;
        panel->tag = panel->at("Button_icon").tag = id;
        panel->at("Button_icon").setPicture(head.icon_resources);
        press(panel->at("Button_icon"), [this](Widget& icon) { selectItem(*as<Widget>(icon.parent())); });
        if (id == m_number) selectItem(*panel);
    }
}

void UILv2Interface01::selectItem(Widget& panel) {
    if (m_selected) m_selected->at("Image_9").visible = false;
    m_selected = panel;
    panel.at("Image_9").visible = true;
}

void UILv2Interface01::okAddItem() {
    const std::string name = at("TextField").text();
    if (name.empty() && account().m_name.empty()) return toast(words(10083));
    // An empty name gets here only if the account has one already; the login then goes on without
    // creating a role.
    if (UIDenglu* const login = UIDenglu::onStage()) name.empty() ? login->loginSDKOK() : login->createRole(name, m_selected->tag);
    close();
}
