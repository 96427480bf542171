#include "scenes/login/UIServerSelect.h"

#include "net/netSocketManger.h"
#include "scenes/login/UIDenglu.h"
#include "state/Shorthand.h"

static netSocketManger& socket() { return *netSocketManger::sharednetSocketManger(); }

bool UIServerSelect::init() {
    if (!openLayout("ServerSelect", {.comesBack = false})) return false;
    closeOn("Button_fh", clickSound);
    const serverAdress present = socket().getLoginServer();
    at("Label_2").setText(present.id ? std::to_string(present.id - 901000) + words(10060) + present.name : "");

    Widget& pattern = at("server_item");
    pattern.visible = false;
    for (int i = 0; const serverAdress& server : socket().m_serverList) {
        Widget& item = pattern.copy();
        item.name = "serverItem";
        item.tag = i;
        item.visible = true;
        item.setText(std::to_string(i + 1) + words(10060) + server.name);
        item.position = pattern.position + Point{float(i % 2 * 250), float(i / 2 * -70)};
        press(item, [this](Widget& chosen) { selectServer(chosen.tag); });
        at("ScrollView").add(item);
        ++i;
    }
    return true;
}

void UIServerSelect::selectServer(int index) {
    if (index < int(socket().m_serverList.size())) socket().setLoginServer(socket().m_serverList[size_t(index)]);
    close();
}

void UIServerSelect::close() {
    const int chosen = socket().getLoginServer().id;  // none: asking again would bring this screen back at once
    if (UIDenglu* const login = UIDenglu::onStage(); login && chosen > 0) login->setServer(chosen);
    Screen::close();
}
