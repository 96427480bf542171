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
    press("Button_detail", [this](Widget& button) { openMail(button.tag); });
    follow("Slider_Scroll", "ScrollView_emailList");
    m_rows.takePattern(at("Image_email"));
    reply<Cmd::EmailList>(CP_LOAD_EMAIL, "__________------------CP_LOAD_EMAIL debugstr is:%s", [this](const auto&) { showMails(); });
    showMails();
    return true;
}

void UIMailBox::refreshMailList() {
    showMails();
    ask(CP_LOAD_EMAIL);
}

void UIMailBox::showMails() {
    const auto& mails = account().m_mails;
    m_rows.fill(at("ScrollView_emailList"), mails, [this](Widget& row, const MailItem_ST& mail, int i) {
        const Date sent = Clock::local(mail.m_time);
        row.at("Label_title").setText(mail.m_title);
        row.at("Label_name").setText(words(10213) + mail.m_sender);
        row.at("Label_time").setText("%s%d-%02d-%02d", words(10214), sent.year, sent.month, sent.day);
        row.at("Button_detail").tag = i;
    });
    at("Slider_Scroll").visible = mails.size() >= 6;
    at("text_empty").visible = mails.empty();
}

void UIMailBox::openMail(int index) {
    account().m_selectedMail = index;
    const bool hasGifts = account().getSelectMailDetail().m_type != 0;
    add(hasGifts ? static_cast<BaseUILayer*>(UIMailDetails01::create(this)) : UIMailDetails02::create(this));
}
