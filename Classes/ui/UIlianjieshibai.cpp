/*
 * Tells the player that the connection is lost and, when the button is pressed, closes itself
 * before it asks the socket manager to reconnect.
 */
#include "ui/UIlianjieshibai.h"

#include "net/ClientSocketManger.h"
#include "state/Shorthand.h"

bool UIlianjieshibai::init() {
    if (!openLayout("lianjieshibai", {.comesBack = false})) return false;
    press("Button_qd_0_0", [this] { reconnect(); }, noSound);
    at("text1_0").setText(words(10208));
    return true;
}

void UIlianjieshibai::reconnect() {
    close();
    ClientSocketManger& server = *ClientSocketManger::sharedClientSocketManger();
    server.removeJiaZaiAction();
    server.reconnect();
}
