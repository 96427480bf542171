#pragma once

#include "config/Tables.h"
#include "ui/Screen.h"

// What a day of the sign-in calendar brings.
struct SignReward {
    explicit SignReward(const tab_sign_data_sysDataStruct& day);
    int itemId = 0, count = 0;
    int shownId = 0;  // of a hero's card the hero
};

// The reward of the day that was just signed, by its row of tab_sign_data_sys.
class UIRegisterOK : public Screen<UIRegisterOK> {
public:
    bool init() override;

private:
    void initView();
};
