#include "screens/hero/UIHeroStarUpOK.h"

#include "app/TableTypeUtil.h"
#include "ui/Shorthand.h"

namespace {

using Growth = float tab_card_star_sysDataStruct::*;
using Row = tab_card_star_sysDataStruct;
constexpr Growth growth[][5] = {  // by line and shown stars
    {&Row::one_star_hp_grow, &Row::two_star_hp_grow, &Row::three_star_hp_grow, &Row::four_star_hp_grow, &Row::five_star_hp_grow},
    {&Row::one_star_act_grow, &Row::two_star_act_grow, &Row::three_star_act_grow, &Row::four_star_act_grow, &Row::five_star_act_grow},
    {&Row::one_star_defence_grow, &Row::two_star_defence_grow, &Row::three_star_defence_grow, &Row::four_star_defence_grow,
     &Row::five_star_defence_grow},
    {&Row::one_star_crit_grow, &Row::two_star_crit_grow, &Row::three_star_crit_grow, &Row::four_star_crit_grow,
     &Row::five_star_crit_grow},
    {&Row::one_star_evade_grow, &Row::two_star_evade_grow, &Row::three_star_evade_grow, &Row::four_star_evade_grow,
     &Row::five_star_evade_grow},
};

}  // namespace

bool UIHeroStarUpOK::init() {
    if (!openResult({"HeroStarUpOK", "Button_18_0", "tx_shengxingchenggong", "sound/soundStarUp.wav"})) return false;
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_number);
    const int star = hero.m_star;
    if (star < 1 || star > 4) return true;
    showHero(at("Image_28_0"), m_number);
    TableTypeUtil::setStarLeve(&at("img_star1"), star - 1, 10, true);
    TableTypeUtil::setStarLeve(&at("img_star2"), star, 11, true);

    const auto card = tables().getConfigtab_card_attribute_sysDataST(m_number);
    for (const char* button : {"Button_yx_2", "Button_yx"}) showPortrait(button, card.hero_icon, hero.m_quality);
    const auto row = tables().getConfigtab_card_star_sysDataST(card.star_quene);
    for (int i = 1; const auto& line : growth) {
        at("txt_oldval" + std::to_string(i)).setText("%.1f", double(row.*line[star - 1]));
        at("txt_newval" + std::to_string(i++)).setText("%.1f", double(row.*line[star]));
    }
    return true;
}
