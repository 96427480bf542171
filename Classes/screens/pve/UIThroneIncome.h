#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// What other players paid for own heroes, to be collected all at once.
class UIThroneIncome : public Screen<UIThroneIncome>, public ServerTalk {
public:
    bool init() override;
    void load() override;

private:
    void initIncomeData();
    void collect();

    Copies m_rows;
    bool m_hasIncome = false;  // when it opened
};
