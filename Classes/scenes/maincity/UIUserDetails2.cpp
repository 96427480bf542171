/*
 * Sends a gift code and shows what it brings. Button_qd sends the text as it was typed; the answer
 * comes back to take, which opens the reward popup, applies the reply and closes this one.
 */
#include "scenes/maincity/UIUserDetails2.h"

#include "screens/social/UITaskReward.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIUserDetails2::init() {
    if (!openLayout("UserDetails2", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("Button_qx", clickSound);
    press("Button_qd", [this] { onExchangeCode(at("TextField").text()); });
    typeAt(at<Text>("TextField"), 8);
    compare<Cmd::ItemList>(CP_EXCHANGE_CODE, "[client_protocol::CP_EXCHANGE_CODE] = %s",
                           [this](const Cmd::ItemList& gifts) { take(gifts); });
    return true;
}

void UIUserDetails2::onExchangeCode(const std::string& code) {
    Cmd::TemplateStr_Request request;
    request.set_id(code);
    ask(CP_EXCHANGE_CODE, request);
}

void UIUserDetails2::take(const Cmd::ItemList& gifts) {
    std::vector<AccountStageProp_ST> stacks;
    for (const Cmd::Item& gift : gifts.list()) {
        // Starts from what the account holds under this id, so that fields the message does not
        // set here keep the account's values.
        AccountStageProp_ST& stack = stacks.emplace_back(account().getItemDataWithIntID(gift.id()));
        stack.m_configId = gift.tid();
        stack.m_itemId = gift.id();
        stack.m_count = gift.num();
        stack.m_level = gift.level();
    }
    // Has to be created before applyReply, while the account still has the old counts to compare
    // with. It goes to the parent because this popup closes right after.
    parent()->add(UITaskReward::create(stacks));  // shows by how much the account will grow
    applyReply();
    close();
}
