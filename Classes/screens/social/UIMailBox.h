#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The player's mail, as AccountDataManger has it. Whoever opens the mailbox has asked the server for it.
class UIMailBox : public Screen<UIMailBox>, public ServerTalk {
public:
    bool init() override;
    void load() override;
    void refreshUI() override { showMails(); }

private:
    void showMails();
    void openMail(const std::string& id);
    Copies m_rows;
};
