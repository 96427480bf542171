#pragma once

#include <string>

namespace rules {

// A player's name from the table's three columns, whatever three numbers were drawn; "" when the table has none.
std::string playerName(unsigned surname, unsigned name, unsigned last);

}  // namespace rules
