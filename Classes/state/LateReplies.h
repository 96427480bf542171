#pragma once

#include <string>

// The reply to a screen that has closed meanwhile. Nobody shows it any more, but what it gives and costs counts all the
// same. Replies that give and cost nothing are left alone.
void takeLateReply(const std::string& body, int cmd);
