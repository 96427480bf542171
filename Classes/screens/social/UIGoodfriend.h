#pragma once

#include "screens/social/PeopleScreen.h"

// The player's friends, whom the server knows, and those who want to be: the device keeps them until they are answered.
class UIGoodfriend : public Screen<UIGoodfriend, PeopleScreen> {
public:
    bool init() override;
    void onEnter() override;
    void RefreshPanel();
    void unanswered(int command) override;
    static bool getHaveApllyRequest();

private:
    enum Tab { Friends, Applications };
    template <class People> void showPeople(Copies& rows, std::string_view panel, const People& people);
    void load(Tab tab);
    void answer(const Widget& button, bool agree);

    Tab m_tab = Friends;  // shown once its reply has come
    Copies m_friends, m_applicants;
};
