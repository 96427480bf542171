/*
 * Lists the mails held by the account and opens the one pressed. load only asks the server, while
 * refreshUI redraws the rows from the account. A row keeps the mail's id rather than a reference,
 * and openMail looks it up again, so a mail that has since gone simply does not open.
 */
#include "screens/social/UIMailBox.h"

#include "engine/clock.h"
#include "screens/social/UIMailDetails.h"
#include "state/Shorthand.h"

using namespace client_protocol;

bool UIMailBox::init() {
    if (!openLayout("MailBox", {.uiopen = false})) return false;
    press("Button_back_0", [this] {
        close();
        QvCommon::UpdateMainCityRedPoint(MailRedPoint);
    }, backSound);
    press("Button_detail", [this](Widget& button) { openMail(button.note); });
    follow("Slider_Scroll", "ScrollView_emailList");
    m_rows.takePattern(at("Image_email"));
    showMails();
    return true;
}

void UIMailBox::load() { ask(CP_LOAD_EMAIL); }

void UIMailBox::showMails() {
    const auto& mails = account().m_mails;
    m_rows.refill(at("ScrollView_emailList"), mails, [this](Widget& row, const MailItem_ST& mail, int i) {
        const Date sent = Clock::local(mail.m_time);
        row.at("Label_title").setText(mail.m_title);
        row.at("Label_name").setText(words(10213) + mail.m_sender);
        row.at("Label_time").setText("%s%d-%02d-%02d", words(10214), sent.year, sent.month, sent.day);
        row.at("Button_detail").tag = i;
        row.at("Button_detail").note = mail.m_mailId;
    });
    // The slider appears from the sixth mail on.
    at("Slider_Scroll").visible = mails.size() >= 6;
    at("text_empty").visible = mails.empty();
}

void UIMailBox::openMail(const std::string& id) {
    const auto mail = std::ranges::find(account().m_mails, id, &MailItem_ST::m_mailId);
    if (mail == account().m_mails.end()) return;
    // Type 0 is a mail of words alone; every other type opens the view with gifts. Both get this
    // mailbox, so that it can be loaded again after the mail is taken.
    if (mail->m_type != 0) add(UIMailDetails01::create(*mail, this));
    else add(UIMailDetails02::create(*mail, this));
}
