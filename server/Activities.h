#pragma once

#include "config/rules/Goals.h"
#include "server/Turn.h"

namespace server {

// Whether an activity is open to the account: what is listed, claimed and charged all ask this. Half prices have a day of the
// week each. They also last for whoever was told of them, until his game next asks for the list: nobody pays more than he sees.
bool isOpen(const Account& me, const tab_activity_manage_sysDataStruct& activity);
bool isKindOpen(const Account& me, int kind);

}  // namespace server
