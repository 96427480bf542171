#pragma once

#include <string>

namespace rules {

constexpr int longestTalk = 144;         // units of a message
int unitsOf(const std::string& text);    // a plain letter is one, any other character two

}  // namespace rules
