#include "config/rules/Growth.h"

rules::Growth rules::growthOf(const tab_card_star_sysDataStruct& row, int star) {
    switch (star) {
    case 0: return {row.one_star_hp_grow, row.one_star_act_grow, row.one_star_defence_grow, row.one_star_crit_grow, row.one_star_evade_grow};
    case 1: return {row.two_star_hp_grow, row.two_star_act_grow, row.two_star_defence_grow, row.two_star_crit_grow, row.two_star_evade_grow};
    case 2: return {row.three_star_hp_grow, row.three_star_act_grow, row.three_star_defence_grow, row.three_star_crit_grow, row.three_star_evade_grow};
    case 3: return {row.four_star_hp_grow, row.four_star_act_grow, row.four_star_defence_grow, row.four_star_crit_grow, row.four_star_evade_grow};
    case 4: return {row.five_star_hp_grow, row.five_star_act_grow, row.five_star_defence_grow, row.five_star_crit_grow, row.five_star_evade_grow};
    default: return {};
    }
}
