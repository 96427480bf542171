/*
 * Turns a stage's wave text into card ids and builds the standing figure for one card, loading its
 * art for the given screen before the figure is made.
 */
#include "screens/pve/Monsters.h"

#include "config/StrSplit.h"
#include "engine/clock.h"
#include "state/Shorthand.h"

#include <algorithm>

std::vector<int> Monsters::cardsOf(const std::string& waves) {
    std::vector<int> cards;
    for (const std::string& monster : StrSplit::split(waves, "|;")) cards.push_back(std::atoi(monster.c_str()));
    return cards;
}

engine::Figure& Monsters::standing(const std::string& screen, int card, Size room, float most, Faces faces) {
    const auto row = tables().getConfigtab_card_attribute_sysDataST(card);
    const std::string name = std::to_string(row.hero_resources);
    QvCommon::AddArmatureResToOpenUi(screen, name);
    auto& monster = make<Figure>(name);
    const Size size = monster.size();
    const float scale = std::min({most, room.width / size.width, room.height / size.height});
    // A card with hero_faceto 1 is mirrored to look left, and the others are mirrored to look
    // right.
    const bool turns = (row.hero_faceto == 1) == (faces == Left);
    monster.scale = {turns ? -scale : scale, scale};
    monster.play("Stand");
    // A random starting point keeps neighbours from moving in step.
    monster.playFrom(int(randomNumber() % uint32_t(monster.length("Stand"))));
    return monster;
}
