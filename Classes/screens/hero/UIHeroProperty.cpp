/*
 * Fills the hero's value sheet, both on opening and on each refresh. The upper values come from
 * the account's battle data and are split into own part and bonus; the lower ones pair the card's
 * starting values with the growth that belongs to the hero's star.
 */
#include "screens/hero/UIHeroProperty.h"

#include "config/rules/Growth.h"
#include "state/Shorthand.h"

bool UIHeroProperty::init() {
    if (!openLayout("HeroProperty")) return false;
    closeOn("btn_close", closeSound);
    initUIWithHeroData();
    return true;
}

void UIHeroProperty::initUIWithHeroData() {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(m_heroId);
    const HeroWarData_ST& war = account().getHeroWarDataWithID(m_heroId);
    at("text_story").setText(card.hero_description);
    at("text_fight_val").setText(war.power);

    // Whole numbers and fractions are brought to float so that one loop can write them all.
    const struct { const char* widget; float total, bonus; } values[] = {
        {"text_blood", float(war.hp), float(war.hpBonus)},
        {"text_attack", float(war.physicsAttack), float(war.physicsAttackBonus)},
        {"text_def", float(war.armor), float(war.armorBonus)},
        {"text_magicattack", float(war.magicStrength), float(war.magicStrengthBonus)},
        {"text_magicdef", float(war.magicResist), float(war.magicResistBonus)},
        {"text_baoji", war.crit, war.critBonus},
        {"text_sb", float(war.evade), float(war.evadeBonus)}};
    for (const auto& [widget, total, bonus] : values) {
        // A total of 120 with a bonus of 20 reads "100+20". A bonus below 1 would show as "+0", so
        // then the total stands alone.
        if (bonus >= 1) at(widget).setText(formatted("%d+%d", int(total - bonus), int(bonus)));
        else at(widget).setText(int(total));
    }

    const bool isMagic = card.hero_sub_type;
    // The card names the star row, and the hero's present star picks the growth from it.
    const auto grow = rules::growthOf(tables().getConfigtab_card_star_sysDataST(card.star_quene),
                                      account().getHeroDataWithStringID(m_heroId).m_star);
    // Attack and defence have one place each: a hero with a nonzero sub type shows magic strength
    // and resistance there, others physical attack and armour.
    const struct { const char *base, *growth; int from; float with; } bases[] = {
        {"text_hp", "text_hp_cz", card.hero_hp, grow.hp},
        {"text_act", "text_act_cz", isMagic ? card.magic_strength : card.physics_act, grow.act},
        {"text_bdef", "text_def_cz", isMagic ? card.magic_resist : card.armor, grow.defence},
        {"text_bcrit", "text_crit_cz", card.physics_crit, grow.crit},
        {"text_evade", "text_evade_cz", card.hero_evade, grow.evade}};
    for (const auto& [base, growth, from, with] : bases) {
        at(base).setText(from);
        at(growth).setText("%.1f", with);
    }
}
