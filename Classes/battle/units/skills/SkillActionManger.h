#pragma once

#include <string>
#include <vector>

// Books the figures that a battle needs: they load now and stay until the battle is left. "-1" and other short names
// are no figures.
struct SkillActionManger {
    static void loadSkillMiddle(const std::string& name);  // plays on the field
    static void loadSkillHide(const std::string& name);    // plays on who is hit
    static void loadSkillBullet(const std::string& name);
    static void loadSkillBuff(const std::string& name);    // hangs on who is under an effect
    static void loadEffectAction(const std::string& name);
    static void loadEffectWhenWarStart();                  // what every battle shows
    static void loadSprite(int resource);                  // a unit

    static void loadSkill(int skillId);                    // everything that a skill shows, and its sound

    // Whole lists, which end up empty.
    static void loadSkillHideWhenInitWar(std::vector<std::string>& names);
    static void loadSpriteWhenInitWar(std::vector<int>& resources);
};
