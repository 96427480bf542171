#pragma once

#include "Cmds.pb.h"
#include "ui/Screen.h"

// The card of another player, who can be asked to become a friend.
class UIChatscreen02 : public Screen<UIChatscreen02> {
public:
    explicit UIChatscreen02(const Cmd::Simple_ArenaRole& role = {}) : m_role(role) {}
    Object* getUIConfData() override { return nullptr; }
    bool init() override;
    void setRole(const Cmd::Simple_ArenaRole& role) { m_role = role; }  // for the application alone; nothing calls it

private:
    Cmd::Simple_ArenaRole m_role;
};
