#pragma once

#include "battle/scene/WarScenceLayer.h"

// Whoever leads a battle: the guide with its lessons, or the script of the tutorial battle. It is told what happens, and
// speaks through the guide. It waits by the battle's own timers, which stand still when the battle does.
class WarScript : public engine::Object {
public:
    explicit WarScript(WarScenceLayer& war) : m_war(war) {}
    virtual void onStart() {}                           // of the first wave
    virtual bool onDeath(BaseSprite&) { return true; }  // of a hero or monster. False: its side does not count it
    virtual void onCast(int) {}                         // the own hero of that place has ended its anger skill
    virtual void onWaveEnd(bool) {}
    virtual void onPause(bool) {}                       // the battle stands still, or goes on

protected:
    void say(int first, int last, engine::Call<void()> then);  // while the battle stands still, also after the last line
    void record(int step);                                     // goes on with it, and the battle, too
    engine::Link<WarScenceLayer> m_war;
};
