#include "screens/hero/GrowthResult.h"

#include "app/TableTypeUtil.h"
#include "engine/figure.h"
#include "engine/sound.h"
#include "ui/Shorthand.h"

bool GrowthResult::openResult(const Celebration& it) {
    if (!openLayout(it.layout, {.popsIn = true, .uiopen = it.uiopen})) return false;
    closeOn(it.button, clickSound);
    if (*it.sound) Sound::play(it.sound);
    QvCommon::AddArmatureResToOpenUi(m_uiName, it.effect, 2);
    after(it.after, [this, it] {
        auto& effect = make<Figure>(it.effect);
        effect.position = {m_layout->size().width / 2, m_layout->size().height / 2};
        effect.scale = it.scale;
        effect.onEvent = [](const Figure::Event& event) {
            if (event.name == "playEnd") event.figure.leave();
        };
        effect.play(0);
        m_layout->add(effect, 15);
    });
    return true;
}

void GrowthResult::showHero(Widget& stage, int heroId) {
    const std::string made = std::to_string(heroId);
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
