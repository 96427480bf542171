/*
 * Reads from the card and star tables what a hero's stars cost and bring. Stars count from 0,
 * which stands for one star, and a star out of range yields zeros instead of an error.
 */
#include "config/rules/Growth.h"

#include "config/rules/Items.h"

rules::StarNeeds rules::starNeeds(const tab_card_attribute_sysDataStruct& card) {  // "chip,1,2,3,4,5"
    const auto numbers = numbersOf(card.star_shard_needs);
    StarNeeds needs;
    if (!numbers.empty()) needs.m_fragmentId = numbers[0];
    // Numbers 1 to 5 go to m_need[0] to m_need[4]; the limit of 6 keeps a longer list inside the
    // array, and a shorter one leaves zeros. From "7,10,30,80" next(0) is 30 - 10 = 20, and
    // next(2) is 0.
    for (size_t i = 1; i < std::min<size_t>(6, numbers.size()); ++i) needs.m_need[i - 1] = numbers[i];
    return needs;
}

int rules::starGold(const tab_card_attribute_sysDataStruct& card, int star) {
    const auto row = tables().getConfigtab_card_star_sysDataST(card.star_quene);
    const auto prices = numbersOf(row.card_star_goldexpend);
    return star >= 0 && star < int(prices.size()) ? prices[size_t(star)] : 0;
}

int rules::chipsOfSecondHero(const tab_card_attribute_sysDataStruct& card) {
    // The fraction is cut off: a total of 25 gives 17.5, hence 17.
    return int(starNeeds(card).total(card.hero_star) * 0.7);
}

rules::Growth rules::growthOf(const tab_card_star_sysDataStruct& row, int star) {
    // Growth is filled by position, so the order must stay hp, act, defence, crit, evade; a swap
    // would still compile.
    switch (star) {
    case 0: return {row.one_star_hp_grow, row.one_star_act_grow, row.one_star_defence_grow, row.one_star_crit_grow, row.one_star_evade_grow};
    case 1: return {row.two_star_hp_grow, row.two_star_act_grow, row.two_star_defence_grow, row.two_star_crit_grow, row.two_star_evade_grow};
    case 2: return {row.three_star_hp_grow, row.three_star_act_grow, row.three_star_defence_grow, row.three_star_crit_grow, row.three_star_evade_grow};
    case 3: return {row.four_star_hp_grow, row.four_star_act_grow, row.four_star_defence_grow, row.four_star_crit_grow, row.four_star_evade_grow};
    case 4: return {row.five_star_hp_grow, row.five_star_act_grow, row.five_star_defence_grow, row.five_star_crit_grow, row.five_star_evade_grow};
    default: return {};
    }
}
