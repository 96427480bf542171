#pragma once

#include <string>

namespace server {

constexpr int longestName = 8;  // of a player, in characters

bool isPlain(const std::string& text);       // UTF-8 without control characters
bool mayBeLogin(const std::string& name);    // of an account

}  // namespace server
