#pragma once

#include "Cmds.pb.h"
#include "ui/Screen.h"

// The card of another player, who can be asked to become a friend; in any mode but 0 nothing is asked.
class UIChatscreen02 : public Screen<UIChatscreen02> {
public:
    explicit UIChatscreen02(const Cmd::Simple_ArenaRole& role = {}, int mode = 0) : m_role(role) { m_number = mode; }
    bool init() override;
    void setRole(const Cmd::Simple_ArenaRole& role) { m_role = role; }  // for the application alone; nothing calls it

private:
    Cmd::Simple_ArenaRole m_role;
};
