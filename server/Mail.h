/*
 * Declares the call that writes a letter with gifts to an account.
 */
#pragma once

#include "server/Holdings.h"

namespace server {

void sendMail(Account& account, const std::string& title, const std::string& text, const std::vector<rules::Pair>& gifts);

}  // namespace server
