/*
 * Shows one mail, with gifts or with words alone, and takes it from the server. Taking does not
 * close the view: the reply makes the mailbox load its list again, and refreshUI closes the view
 * once the account no longer has the mail. Until then it stays open, also when the request fails.
 */
#include "screens/social/UIMailDetails.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "screens/shop/UIMarketBase.h"
#include "screens/social/UIMailBox.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool MailDetails::openMail(const std::string& layout) {
    if (!openLayout(layout, {.popsIn = true, .comesBack = false})) return false;
    reply<Cmd::ItemList>(CP_TAKE_EMAIL, "------------CP_TAKE_EMAIL debugstr is:%s", [this](const Cmd::ItemList&) {
        // A view may have been created without a mailbox, and then there is no list to load.
        if (m_mailBox) m_mailBox->load();
    });
    return true;
}

void MailDetails::refreshUI() {
    if (std::ranges::find(account().m_mails, m_mail.m_mailId, &MailItem_ST::m_mailId) == account().m_mails.end()) close();
}

void MailDetails::takeMail() {
    Cmd::TemplateStr_Request request;
    request.set_id(m_mail.m_mailId);
    ask(CP_TAKE_EMAIL, request);
}

// --- with gifts

bool UIMailDetails01::init() {
    if (!openMail("MailDetails01")) return false;
    // Both of these close the view and leave the mail untaken; only button_receive claims the
    // gifts.
    closeOn("buttonClose_0", closeSound);
    closeOn("button_close", clickSound);
    press("button_receive", [this] { takeMail(); });
    m_money.takePattern(at("Image_gold"));
    m_items.takePattern(at("Image_item"));
    InitView();
    return true;
}

void UIMailDetails01::InitView() {
    at("Label_title").setText(m_mail.m_title);
    at("text_mailDetail").setText(m_mail.m_text);
    for (const SimpleItemData_ST& gift : m_mail.m_attachments) {
        const int currency = rules::balanceOf(tables().getConfigtab_item_base_sysDataST(gift.itemId).item_sub_item);
        // Balances 0 to 3 have a picture in currencyPictures and are shown as money. Anything
        // else, including a negative result for no balance, goes into the list of items.
        if (currency >= 0 && currency < 4) {
            // The count is read before the new entry is added, so the first currency gets index 0.
            AddMoneyItem(currencyPictures[currency], gift.count, m_money.count());
            continue;
        }
        Widget& item = m_items.addTo(at("ScrollView_itemList"));
        TableTypeUtil::showGoods(item, item.at("Image_31"), gift.itemId);
        item.at("Label_num").setText(gift.count);
        item.tag = gift.itemId;
        tipOn(item);
    }
}

void UIMailDetails01::AddMoneyItem(const std::string& picture, int amount, int index) {  // two rows, column by column
    Widget& money = m_money.addTo(*m_layout);
    money.setPicture(picture);
    money.at("text2_gnum").setText(amount);
    // Index 0 stays at the pattern, 1 goes below it, and 3 lands 160 to the right and 48 down.
    money.position += Point{float(index / 2 * 160), float(index % 2 * -48)};
}

// --- of words alone

bool UIMailDetails02::init() {
    if (!openMail("MailDetails02")) return false;
    // With no gifts to claim, either way of closing takes the mail, and the view goes when
    // refreshUI finds it gone.
    press("buttonClose_0_0", [this] { takeMail(); }, closeSound);
    press("Button_close", [this] { takeMail(); }, closeSound);
    at("Label_9").setText(m_mail.m_title);
    at("text_mailDetail").setText(m_mail.m_text);
    return true;
}
