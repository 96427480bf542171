#pragma once

#include "screens/social/UIMailBox.h"
#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

class UIMailBox;

// One mail of the mailbox. Once the server has taken it back, the mailbox asks for the rest.
class MailDetails : public LayoutScreen, public ServerTalk {
public:
    explicit MailDetails(const MailItem_ST& mail = {}, UIMailBox* mailBox = nullptr) : m_mail(mail), m_mailBox(mailBox) {}
    Object* getUIConfData() override { return nullptr; }
    void refreshUI() override;  // closes once the mail has gone

protected:
    bool openMail(const std::string& layout);
    void takeMail();  // with what is attached; without that it only goes
    const MailItem_ST m_mail;

private:
    Link<UIMailBox> m_mailBox;
};

// One with gifts: they can be taken now or later.
class UIMailDetails01 : public Screen<UIMailDetails01, MailDetails> {
public:
    using Screen::Screen;
    bool init() override;

private:
    void InitView();
    void AddMoneyItem(const std::string& picture, int amount, int index);
    Copies m_money, m_items;
};

// One of words alone: it goes when it has been read.
class UIMailDetails02 : public Screen<UIMailDetails02, MailDetails> {
public:
    using Screen::Screen;
    bool init() override;
};
