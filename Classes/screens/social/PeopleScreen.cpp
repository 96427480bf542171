/*
 * Keeps a player's uid in the note of the head button, so a press knows whom to ask the server
 * for, and the reply opens the card. Heads without a uid and the player's own do nothing.
 */
#include "screens/social/PeopleScreen.h"

#include "screens/social/UIChatscreen02.h"
#include "state/Shorthand.h"

using namespace client_protocol;

void PeopleScreen::cardsOnHeads() {
    press("Button_head", [this](Widget& head) {
        if (head.note.empty() || head.note == account().m_uid) return;
        Cmd::TemplateStr_Request request;
        request.set_id(head.note);
        ask(CP_LOAD_PLAYER, request);
    }, noSound);
    reply<Cmd::Simple_ArenaRole>(CP_LOAD_PLAYER, "the player:\n%s", [this](const Cmd::Simple_ArenaRole& role) {
        add(UIChatscreen02::create(role));
    });
}

void PeopleScreen::showHead(Widget& within, const std::string& uid, int figure) {
    within.at("Image_10").setPicture(QvCommon::getIconStr(figure));
    within.at("Button_head").note = uid;
}
