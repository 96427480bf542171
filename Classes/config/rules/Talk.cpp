/*
 * Measures a text by cutting characters off its end and looking at how many bytes each one took.
 */
#include "config/rules/Talk.h"

#include "engine/words.h"

int rules::unitsOf(const std::string& text) {
    int units = 0;
    for (std::string rest = text; !rest.empty();) {
        const size_t before = rest.size();
        engine::dropLastCharacter(rest);
        // One byte makes one unit, several make two: "a" and a three-byte character come to 3.
        units += before - rest.size() > 1 ? 2 : 1;
    }
    return units;
}
