#pragma once

#include <map>

// What the passive skills of one unit add to others. Computing heroes and monsters fills it, the battle reads it.
struct PassiveExtraAttrDataST {
    int cardId = 0, physicsAttack = 0, armor = 0, magicStrength = 0, magicResist = 0, hp = 0, crit = 0, evade = 0;
};

struct PassiveAttributes {
    // By card, side (1 the player's, 0 the monsters') and group (1 own side, 2 near opponents, 3 all opponents).
    static void update(int side, int group, const PassiveExtraAttrDataST& record) { all()[key(record.cardId, side, group)] = record; }
    static PassiveExtraAttrDataST get(int key) { return all()[key]; }
    static int key(int card, int side, int group) { return (card * 10 + side) * 10 + group; }

private:
    static std::map<int, PassiveExtraAttrDataST>& all() {
        static auto& one = *new std::map<int, PassiveExtraAttrDataST>;
        return one;
    }
};
