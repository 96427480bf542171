#pragma once

#include "battle/scene/WarScript.h"

// The tutorial battle plays by itself: five heroes show what they can do, until the dragon comes and ends it.
class StoryScript : public WarScript {
public:
    explicit StoryScript(WarScenceLayer& war);  // before its sides are filled
    void onStart() override;
    bool onDeath(BaseSprite& unit) override;
    void onCast(int slot) override;
    void onWaveEnd(bool win) override;

private:
    void delayStartDuihua();
    void spriteSkillPlay(int slot);
    void heroBossOut();
    void warStoryBossStart();
    void knockBack();
    void bossMoveEnd();
    void bossAttack();
    void storyheroDie();

    int m_storyDieCount = 0;
    bool m_isBossOut = false, m_isDecided = false;  // the present fight goes on in the script
};
