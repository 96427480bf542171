#include "server/Facts.h"

#include "config/rules/HeroValues.h"

#include <algorithm>

namespace server {

int Facts::placeOf(const Realm& realm, const std::string& uid) {
    const auto found = std::find(realm.ladder().begin(), realm.ladder().end(), uid);
    return int(found - realm.ladder().begin()) + 1;
}

int Facts::heroesAtStar(int star) const {
    return int(std::ranges::count_if(m_me.heroes(), [&](const Cmd::Hero& hero) { return hero.advlv() >= star; }));
}
int Facts::heroesAtQuality(int quality) const {
    return int(std::ranges::count_if(m_me.heroes(), [&](const Cmd::Hero& hero) { return hero.qualv() >= quality; }));
}
int Facts::piecesAtQuality(int quality) const {
    return int(std::ranges::count_if(m_me.pieces(), [&](const Piece& piece) {
        return tables().getConfigtab_equipbase_sysDataST(piece.tid()).equip_quality >= quality;
    }));
}
// As the game shows it, with all that the hero wears and has learnt.
static int ownPower(const Account& me, const Cmd::Hero& from) {
    rules::HeroState hero{from.tid(), from.level(), from.advlv(), from.qualv(), {}, {}, {}};
    for (int i = 0; i < std::min(6, from.list_size()); ++i) {
        const int slot = i == 0 ? 0 : i + 1;  // the normal attack is not in the list
        hero.skillLevels[slot] = from.list(i).level();
        hero.skillOpen[slot] = i == 0 || from.list(i).level() > 0;
    }
    for (const Piece& piece : me.pieces())
        if (piece.wearer() == from.id()) hero.worn.push_back({piece.tid(), piece.level()});
    return rules::valuesOf(hero).power;
}

int Facts::teamPower() const {
    int sum = 0;
    for (const Cmd::Hero& hero : m_me.heroes())
        if (std::ranges::find(m_me.team(), hero.id()) != m_me.team().end()) sum += ownPower(m_me, hero);
    return sum;
}

int Facts::stars(int stage) const {
    const auto found = m_me.stages().find(stage);
    return found == m_me.stages().end() ? 0 : found->second.stars();
}
int Facts::campaignStars() const {
    int sum = 0;
    for (const auto& [id, stage] : m_me.stages())
        if (const int type = tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type; type == 1 || type == 2) sum += stage.stars();
    return sum;
}

}  // namespace server
