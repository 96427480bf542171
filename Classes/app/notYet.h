#pragma once

#include <string>

// Where a feature is called that does not stand yet: a line in the log, and a toast where a screen would open. Answers
// false, which also reads as 0.
bool notYet(const std::string& what, bool wouldOpenScreen = false);
