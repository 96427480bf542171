#pragma once

#include "ui/Screen.h"

// The reward of the day that was just signed, by its row of tab_sign_data_sys.
class UIRegisterOK : public Screen<UIRegisterOK> {
public:
    bool init() override;

private:
    void initView();
};
