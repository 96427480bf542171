/*
 * Fills a player's card from its own copy of the role, without asking the server. Only mode 0
 * sends a friend request, and the notice that follows depends on the sending call returning true.
 */
#include "screens/social/UIChatscreen02.h"

#include "net/QvGlobalReciveData.h"
#include "state/Shorthand.h"

bool UIChatscreen02::init() {
    if (!openLayout("Chatscreen02", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("buttonClose", noSound);
    at("text1_0_0").setText(m_role.rolename());
    at("text_2").setText(m_role.ftcapacity());
    at("Image_13").setPicture(QvCommon::getIconStr(m_role.figure()));
    at("txt_clip_0").setText(m_role.mclv());
    press("Button_30", [this] {
        if (m_number != 0) toast("");
        else if (QvGlobalReciveData::SendMsgAddFriend(m_role.uid())) toast(words(10031));
    }, noSound);
    press("Button_30_0", [this] { toast(words(10030)); }, noSound);
    return true;
}
