#pragma once

#include "ui/Screen.h"

// Celebrates what a hero or a piece of equipment has become: its parts that all such screens share.
class GrowthResult : public LayoutScreen {
protected:
    struct Celebration {
        const char *layout, *button, *effect, *sound = "";
        float after = 0.01f;  // seconds until the effect
        float scale = 1.6f;
        bool uiopen = false;
    };
    bool openResult(const Celebration& celebration);
    void showHero(Widget& stage, int heroId);  // its figure and its stars, round the stage's "Image_3"

    // "btn_icon1": a picture in the frame of a quality.
    void showPortrait(std::string_view button, const std::string& icon, int quality);
};
