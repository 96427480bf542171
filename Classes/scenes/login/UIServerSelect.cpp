/*
 * Lists the game servers and makes the tapped one the login server. The list stays in
 * netSocketManger and items know only their index in it; selectServer looks the server up, and
 * close reports the choice to the login screen, even when nothing new was tapped.
 */
#include "scenes/login/UIServerSelect.h"

#include "net/netSocketManger.h"
#include "scenes/login/UIDenglu.h"
#include "state/Shorthand.h"

static netSocketManger& socket() { return *netSocketManger::sharednetSocketManger(); }

bool UIServerSelect::init() {
    if (!openLayout("ServerSelect", {.comesBack = false})) return false;
    closeOn("Button_fh", clickSound);
    const serverAdress present = socket().getLoginServer();
    // Shown numbers count from 901000: 901002 appears as 2. Without a chosen server the label
    // stays empty.
    at("Label_2").setText(present.id ? std::to_string(present.id - 901000) + words(10060) + present.name : "");

    m_items.takePattern(at("server_item"));
    initServerPanel();
    return true;
}

void UIServerSelect::initServerPanel() {
    m_items.fill(at("ScrollView"), socket().m_serverList, [this](Widget& item, const serverAdress& server, int i) {
        item.name = "serverItem";
        item.tag = i;
        item.setText(std::to_string(i + 1) + words(10060) + server.name);
        // Even indexes stand left, odd ones 250 to the right; index 3 is moved by 250 and -70.
        item.position += {float(i % 2 * 250), float(i / 2 * -70)};
        press(item, [this](Widget& chosen) { selectServer(chosen.tag); });
    });
}

void UIServerSelect::reciveDataHandler(std::string&, int cmd, bool isPush) {
    if (cmd == -100 && !isPush) initServerPanel();
}

void UIServerSelect::selectServer(int index) {
    // The list may have shrunk since the items were drawn; such an index changes nothing.
    if (index < int(socket().m_serverList.size())) socket().setLoginServer(socket().m_serverList[size_t(index)]);
    close();
}

void UIServerSelect::close() {
    const int chosen = socket().getLoginServer().id;  // none: asking again would bring this screen back at once
    if (UIDenglu* const login = UIDenglu::onStage(); login && chosen > 0) login->setServer(chosen);
    Screen::close();
}
