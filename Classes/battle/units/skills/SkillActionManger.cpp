/*
 * Registers the figures of a battle with the WarScenceLayer resources before they are shown. The
 * loaders for single names pass through book, which drops short names and hands on the kind.
 * loadSkill reads a skill's rows in the tables and books what its effects, its hit, its middle
 * picture and its bullet need, and preloads its sound.
 */
#include "battle/units/skills/SkillActionManger.h"

#include "config/rules/EffectKind.h"
#include "config/StrSplit.h"
#include "engine/sound.h"
#include "state/Shorthand.h"

// The kinds of QvCommon::resourceFiles().
static void book(const char* loader, const std::string& name, int kind) {
    // The same bound of three characters is used where figures are made, in UnitPictures::hang and
    // SkillAction, so a name skipped here is not played there either. Change them together.
    if (name.size() < 3) return;
    log("SkillActionManger::%s:%s", loader, name);
    QvCommon::AddArmatureResToOpenUi("WarScenceLayer", name, kind);
}

void SkillActionManger::loadSkillHide(const std::string& name) { book("loadSkillHide", name, 3); }
void SkillActionManger::loadSkillMiddle(const std::string& name) { book("loadSkillMiddle", name, 4); }
void SkillActionManger::loadSkillBullet(const std::string& name) { book("loadSkillBullet", name, 5); }
void SkillActionManger::loadSkillBuff(const std::string& name) { book("loadSkillBuff", name, 6); }
void SkillActionManger::loadEffectAction(const std::string& name) { book("loadEffectAction", name, 7); }

void SkillActionManger::loadEffectWhenWarStart() {
    for (const char* name : {"tx_dianjizhou", "tx_miaozhunl", "tx_shifangay", "tx_xiangzhong", "tx_bossgh"})
        loadEffectAction(name);
}

void SkillActionManger::loadSprite(int resource) {
    log("SkillActionManger::loadSprite id:%d", resource);
    QvCommon::AddArmatureResToOpenUi("WarScenceLayer", std::to_string(resource));
}

void SkillActionManger::loadSkillHideWhenInitWar(std::vector<std::string>& names) {
    log("SkillActionManger::loadSkillHideWhenInitWar");
    // The list is taken over and left empty first, so a second call does not book the same names
    // again.
    for (const std::string& name : std::exchange(names, {})) loadSkillHide(name);
}
void SkillActionManger::loadSpriteWhenInitWar(std::vector<int>& resources) {
    log("SkillActionManger::loadSpriteWhenInitWar");
    for (const int resource : std::exchange(resources, {})) loadSprite(resource);
}

void SkillActionManger::loadSkill(int skillId) {
    const auto skill = tables().getConfigtab_skill_visual_effectDataST(skillId);
    for (const std::string& id : StrSplit::split(skill.skill_effect_id, ",")) {
        const auto effect = tables().getConfigtab_skill_effectDataST(std::atoi(id.c_str()));
        const std::string& name = effect.specil_effect_resource;  // of a summons: a number
        // Images are no figures and are left out, as are names of up to four characters: "buff"
        // would be skipped and "buff1" booked.
        const bool isFigure =
            name.size() > 4 && effect.skill_effect_type != Summon && name.find(".png") == std::string::npos;
        if (isFigure) loadSkillBuff(name);
    }
    if (skill.skill_sound_effect != "-1") Sound::preload("sound/skillsound/" + skill.skill_sound_effect);
    loadSkillMiddle(skill.skill_middle);
    loadSkillHide(skill.skill_hit_resource);
    if (skill.track_id < 1) return;
    const auto track = tables().getConfigtab_skill_trajectoryDataST(skill.track_id);
    // Only sub type 0 is drawn as a figure; SkillMissile makes an image of sub type 1, which needs
    // no booking here.
    if (track.track_sub_type == 0) loadSkillBullet(track.bullet_texture);
}
