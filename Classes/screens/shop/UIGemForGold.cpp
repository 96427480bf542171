/*
 * Offers gold for diamonds and three buttons to other screens. btn_ok opens a prompt, whose
 * consent leads to send_msg_alchemy, and the answer shows a toast; until then btn_ok does nothing.
 * Two of the three buttons stay disabled below the level that the table sets.
 */
#include "screens/shop/UIGemForGold.h"

#include "screens/dialogs/UIPrompt.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

using namespace client_protocol;

bool UIGemForGold::init() {
    if (!openLayout("GemForGold", {.comesBack = false})) return false;
    closeOn("buttonClose", closeSound);
    closeOn("btn_quit", clickSound);
    press("btn_ok", [this] {
        if (!isWaitingFor(CP_GOLD_ALCHEMY)) add(UIPrompt::create_smelt_coin());  // the price depends on the last one
    });
    leadTo("Button_shoulie", "UICopyMain", dataOf({"6", "406801", "1"}));
    leadTo("Button_copy", "UIshijieditu1", dataOf("0"));
    leadTo("btn_devil", "UIDevilTower", dataOf("0"));
    lock("Image_7", "Button_shoulie", 8109);
    lock("Image_9", "btn_devil", 8113);
    reply<Cmd::GoldAlchemy_Response>(CP_GOLD_ALCHEMY, "alchemy: %s", [this](const Cmd::GoldAlchemy_Response&) {
        toast(words(10126));
    });
    return true;
}

void UIGemForGold::send_msg_alchemy() { ask(CP_GOLD_ALCHEMY); }

void UIGemForGold::leadTo(const char* button, const char* screen, Object* told) {
    // Hold keeps the data alive for the press, which can come long after init.
    press(button, [this, screen, told = Hold<Object>(told)] {
        UIObjectManger::GotoAssignUi(screen, told, parent());
        close();
    });
}

// Reaching the level is enough: with open_num 20 a player of level 20 gets in and one of 19 sees
// the lock. The level is written in both cases.
void UIGemForGold::lock(const char* panel, const char* button, int gate) {
    const int level = tables().getConfigtab_system_open_sysDataST(gate).open_num;
    const bool isOpen = account().getUserLeve() >= level;
    at(button).enabled = isOpen;
    at(panel).at("Image_lock").visible = !isOpen;
    at(panel).at("text3_0").setText(std::to_string(level) + words(10053));
}
