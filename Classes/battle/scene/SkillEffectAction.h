#pragma once

#include "engine/figure.h"
#include "engine/widget.h"

// The cut-in of a hero who casts: its half picture and the name of its skill rush in over the battle. Several can
// follow one another fast; each new one takes the place of the last.
class SkillEffectAction : public engine::Node {
public:
    SkillEffectAction();
    void playSkillWithHero(int pictureId);

private:
    void playSkillIconAction(engine::Image& picture);
    void playSkillNameAction(engine::Image& name);

    struct Slot {
        engine::Link<engine::Image> picture, name;
        bool isBusy = false;
    };
    Slot m_slots[5];
    engine::Link<engine::Figure> m_flash;
};
