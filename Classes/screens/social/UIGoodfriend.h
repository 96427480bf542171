#pragma once

#include "screens/social/PeopleScreen.h"

// The player's friends, whom the server knows, and those who want to be: the device keeps them until they are answered.
class UIGoodfriend : public Screen<UIGoodfriend, PeopleScreen> {
public:
    bool init() override;
    void onEnter() override;
    void load() override;
    void RefreshPanel();
    void refreshUI() override { RefreshPanel(); }
    void unanswered(int) override { RefreshPanel(); }
    static bool getHaveApllyRequest();

private:
    enum Tab { Friends, Applications };
    template <class People> void showPeople(Copies& rows, std::string_view panel, const People& people);
    void turnTo(Tab tab);
    void answer(const std::string& uid, bool agree);

    Tab m_tab = Friends;  // shown once its reply has come
    Copies m_friends, m_applicants;
};
