#pragma once

#include "app/UtilForText.h"
#include "screens/social/PeopleScreen.h"

// What everybody says to everybody, as AccountDataManger has it; the newest stands at the top. In a text "@5@" is the
// face number 5 of 0 to 61.
class UIChatscreen : public Screen<UIChatscreen, PeopleScreen> {
public:
    bool init() override;
    void onEnter() override;
    void showMessages();
    void refreshFriend();  // the dot that tells of somebody who wants to be a friend

    static std::vector<RichTextDat_ST> getRichDatasDataByText(const std::string& text, Colour colour = {});

private:
    void initExpression();
    void ExpressionEvent(int cell);
    void UpdateTextRemain();
    void showMessage(const Cmd::TalkBroad& message);
    void send();

    Copies m_rows, m_faces;
    int m_remain_count = 0;
    bool m_bCanTalk = true;
};
