#pragma once

#include "ui/Screen.h"

// What happened in the prison: who captured whom, who revolted. In the order in which the server tells it.
class UIPrisonRecord : public Screen<UIPrisonRecord> {
public:
    bool init() override;

private:
    Copies m_rows;
};
