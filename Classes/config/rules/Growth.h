#pragma once

#include "config/LocalDataManger.h"

// The stars of a hero: what each level gains with them, and the chips that they take.
namespace rules {

// What a hero gains with each level; star 0 to 4 for one to five stars, else nothing.
struct Growth { float hp = 0, act = 0, defence = 0, crit = 0, evade = 0; };
Growth growthOf(const tab_card_star_sysDataStruct& row, int star);

struct StarNeeds {
    int m_fragmentId = 0;  // the hero's chips
    int m_need[5] = {};    // running totals for one to five stars
    int total(int star) const { return star >= 0 && star < 5 ? m_need[star] : 0; }
    int next(int star) const {  // 0: there is none
        return star >= 0 && star < 4 && m_need[star + 1] > m_need[star] ? m_need[star + 1] - m_need[star] : 0;
    }
};
StarNeeds starNeeds(const tab_card_attribute_sysDataStruct& card);
int starGold(const tab_card_attribute_sysDataStruct& card, int star);  // for the one after it
int chipsOfSecondHero(const tab_card_attribute_sysDataStruct& card);  // what one more card of an owned hero becomes

}  // namespace rules
