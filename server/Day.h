#pragma once

#include "server/Turn.h"

namespace server {

void countLogin(Account& account, int64_t now);  // once a day
void changeDay(Turn& turn);                      // when the account's last frame came on another local day

}  // namespace server
