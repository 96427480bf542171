/*
 * Finds a stage's boss by going through its three waves in order and taking the first monster
 * whose second number is above 0.
 */
#include "config/rules/Stages.h"

#include "config/StrSplit.h"

int rules::bossOf(const tab_checkpoints_sysDataStruct& stage) {
    for (const auto* wave : {&stage.checkpoint_monsters, &stage.checkpoint_monsters2, &stage.checkpoint_monsters3})
        for (const std::string& monster : StrSplit::split(*wave, "|;")) {
            // In "1005,0;1020,1" the second entry is marked, so the result is 1020.
            const auto numbers = StrSplit::split(monster, ",");
            if (numbers.size() > 1 && std::atoi(numbers[1].c_str()) > 0) return std::atoi(numbers[0].c_str());
        }
    // A stage without a marked monster still gets a card.
    return 1010;
}
