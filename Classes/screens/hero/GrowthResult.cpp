/*
 * Shared steps of the screens that celebrate growth: open the layout with sound and a delayed
 * effect, put the hero's figure and stars on a stage, and fill a framed portrait.
 */
#include "screens/hero/GrowthResult.h"

#include "app/TableTypeUtil.h"
#include "engine/figure.h"
#include "engine/sound.h"
#include "state/Shorthand.h"

bool GrowthResult::openResult(const Celebration& it) {
    if (!openLayout(it.layout, {.popsIn = true, .uiopen = it.uiopen})) return false;
    closeOn(it.button, clickSound);
    if (*it.sound) Sound::play(it.sound);
    // The settings are captured by value, since the caller's object may be gone when the delay
    // ends.
    after(it.after, [this, it] {
        playOnce(it.effect, *m_layout, {m_layout->size().width / 2, m_layout->size().height / 2}, 15);
        // Relies on playOnce() having just put its figure last among the children.
        m_layout->children().back()->scale = it.scale;
    });
    return true;
}

void GrowthResult::showHero(Widget& stage, int heroId) {
    const std::string made = std::to_string(heroId);
    // Comes before the figure is made, which uses the resource of the same name.
    QvCommon::AddArmatureResToOpenUi(m_uiName, made);
    auto& figure = make<Figure>(made);
    figure.name = "HeroAm";
    figure.position = {stage.size().width / 2, 80};
    figure.scale = 1.5f;
    figure.play("Character");
    stage.add(figure);
    TableTypeUtil::setStarLeve(&stage.at("Image_3"), account().getHeroDataWithStringID(heroId).m_star, 11, true);
}

void GrowthResult::showPortrait(std::string_view button, const std::string& icon, int quality) {
    at(button).setPicture(icon);
    at(button).at("Image_31").setPicture(TableTypeUtil::getQualityFrameForGood(quality));
}
