#pragma once

#include "engine/figure.h"

// The figure of a hero that answers to taps: first with its voice, then with one skill after the other. Whoever waits two
// seconds sees the first skill again. Its figure must be loaded.
class LivelyHero : public engine::Figure {
public:
    explicit LivelyHero(int heroId);
    bool voicePending = true;

private:
    void tapped();
    void rest();

    const int m_heroId;
    bool m_isPlayingSkill = false;
    int m_tapStep = 0;
};
