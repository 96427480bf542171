/*
 * Turns a skill's comma-separated effect ids into one text for a given level. Each effect is
 * worked out by getEffect, which hands those with a damage type to damageText and the others to
 * valueText. Both return an empty text for an effect that is not told, and skillEffects then
 * leaves out its separator as well.
 */
#include "config/rules/EffectKind.h"
#include "config/StrSplit.h"
#include "screens/hero/UIHeroSkill.h"
#include "state/Shorthand.h"

#include <algorithm>

namespace {

enum Told { Amount = 2, Less, More };  // skill_main_type: how an effect without damage is told

struct Phrase { int effect, before; };  // after it: the text that follows in the table
constexpr Phrase damages[] = {{Relive, 101981}, {Summon, 101971}};
constexpr int physical = 101991, magical = 102001, other = 102011;

constexpr Phrase values[] = {{MoreBlood, 10180}, {MoreCrit, 10181}, {11, 10182}, {Evade, 10183}, {MagicResist, 10184},
                             {Armour, 10185}, {PhysicalAttack, 10186}, {MagicStrength, 10187}, {19, 10188}, {20, 10189},
                             {21, 10190}, {27, 10191}, {LessDamage, 0}};

std::string damageText(const tab_skill_effectDataStruct& effect, int amount) {
    const auto listed = std::ranges::find(damages, effect.skill_effect_type, &Phrase::effect);
    // Listed effects are told even if they do not grow with the level; others need an upgrade
    // value.
    if (listed == std::end(damages) && effect.skill_upgrade_effect == 0) return "";
    const int text = listed != std::end(damages) ? listed->before
                   : effect.skill_effect_type != Damage ? other : effect.skill_demage_type == 1 ? physical : magical;
    return words(text) + std::to_string(amount) + words(text + 1);
}

std::string valueText(const tab_skill_effectDataStruct& effect, int amount) {
    const int kind = effect.skill_main_type, share = int(effect.self_act_parameter * 100);
    const auto value = std::ranges::find(values, effect.skill_effect_type, &Phrase::effect);
    // Amount ignores the share. Less and More prefer it: 0.25 becomes "25%", while 0.005 is cut to
    // 0 and falls back to the amount.
    const bool byShare = kind != Amount && share != 0;
    if (value == std::end(values) || kind < Amount || kind > More || (!byShare && amount == 0)) return "";
    // A phrase number of 0, as for LessDamage, means there is no leading name.
    std::string text = value->before ? words(value->before) : "";
    if (value->effect != LessDamage) text += words(kind == Less ? 10195 : 10194);
    else if (kind != Amount) text += words(kind == Less ? 10193 : 10192);
    return text + (byShare ? std::to_string(share) + "%" : std::to_string(amount) + words(10196));
}

std::string getEffect(int id, int level) {
    const auto effect = tables().getConfigtab_skill_effectDataST(id);
    // The factor applies to base and growth together: base 100, growth 10, level 5 and factor 0.5
    // give 75. Fractions are cut off.
    const int amount = int(effect.skill_add_parameter * float(effect.skill_base_damage + level * effect.skill_upgrade_effect));
    return effect.skill_demage_type > 0 ? damageText(effect, amount) : valueText(effect, amount);
}

}  // namespace

std::string skillEffects(int skill, int level) {
    std::string all;
    for (const std::string& id : StrSplit::split(tables().getConfigtab_skill_visual_effectDataST(skill).skill_effect_id, ",")) {
        const std::string text = getEffect(std::atoi(id.c_str()), level);
        if (!text.empty()) all += (all.empty() ? "" : "；") + text;
    }
    return all;
}
