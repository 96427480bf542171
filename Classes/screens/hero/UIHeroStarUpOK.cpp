/*
 * Shows a hero's growth by one star. The star held in the account counts as the new state, and the
 * old column is worked out from it by taking one star away.
 */
#include "screens/hero/UIHeroStarUpOK.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Growth.h"
#include "state/Shorthand.h"

bool UIHeroStarUpOK::init() {
    if (!openResult({"HeroStarUpOK", "Button_18_0", "tx_shengxingchenggong", "sound/soundStarUp.wav"})) return false;
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_number);
    showHero(at("Image_28_0"), m_number);
    TableTypeUtil::setStarLeve(&at("img_star1"), hero.m_star - 1, 10, true);
    TableTypeUtil::setStarLeve(&at("img_star2"), hero.m_star, 11, true);

    const auto card = tables().getConfigtab_card_attribute_sysDataST(m_number);
    for (const char* button : {"Button_yx_2", "Button_yx"}) showPortrait(button, card.hero_icon, hero.m_quality);
    const auto row = tables().getConfigtab_card_star_sysDataST(card.star_quene);
    // Both columns come from the same table row, so only the star differs between them. The widget
    // names end in 1 to 5 in the order of the values listed here: hp goes to txt_oldval1, evade to
    // txt_oldval5.
    const auto showGrowth = [&](const std::string& texts, int star) {
        const rules::Growth now = rules::growthOf(row, star);
        for (int i = 1; const float value : {now.hp, now.act, now.defence, now.crit, now.evade})
            at(texts + std::to_string(i++)).setText("%.1f", double(value));
    };
    showGrowth("txt_oldval", hero.m_star - 1);
    showGrowth("txt_newval", hero.m_star);
    return true;
}
