#pragma once

#include "server/People.h"

namespace server {

void sayToAll(Turn& turn, const Person& speaker, const std::string& text);
void sayTo(Turn& turn, const std::string& uid, const Person& speaker, const std::string& text);
// An account remembers it once, and its client hears of it once: now, or when it next asks.
void addApplication(Turn& turn, const std::string& uid, const Person& from);

}  // namespace server
