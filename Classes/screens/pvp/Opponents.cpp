/*
 * Draws other players' heroes, either as a row of cards or as a single animated figure that the
 * caller places and adds.
 */
#include "screens/pvp/Opponents.h"

#include "app/TableTypeUtil.h"
#include "state/Shorthand.h"

#include <algorithm>

void showHeroCards(Copies& cards, Node& parent, const std::vector<AccountHero_ST>& heroes) {
    constexpr float gap = 5;
    constexpr int starTag = 11, mostStars = 4;
    cards.fill(parent, heroes, [&](Widget& card, const AccountHero_ST& hero, int i) {
        // The offset is added to the pattern's own place: with cards 80 wide, the third one stands
        // 2 * 85 = 170 further right.
        card.position.x += float(i) * (card.size().width + gap);
        card.setPicture(tables().getConfigtab_card_attribute_sysDataST(hero.m_heroId).hero_icon);
        card.at("Image_qua").setPicture(TableTypeUtil::getQualityFrameForGood(hero.m_quality));
        card.at("heroleve").setText(hero.m_level);
        TableTypeUtil::setStarLeve(&card.at("star_0"), std::clamp(hero.m_star, 0, mostStars), starTag, true);
    });
}

Figure& standingHero(const std::string& screen, int card, float scale) {
    const auto row = tables().getConfigtab_card_attribute_sysDataST(card);
    const std::string name = std::to_string(row.hero_resources);
    // Without a card there is nothing to load, but a figure is still made, so the caller gets a
    // valid reference.
    if (card > 0) QvCommon::AddArmatureResToOpenUi(screen, name);
    auto& figure = make<Figure>(name);
    figure.scale = {row.hero_faceto == 1 ? -scale : scale, scale};
    figure.play("Stand", Loop::ForEver);
    return figure;
}
