#include "app/notYet.h"

#include "engine/words.h"

bool notYet(const std::string& what, bool) {
    engine::log("[ notYet ] %s", what);
    return false;
}
