/*
 * Works out figures about one account by walking through its heroes, pieces and stages at each
 * call; what kind of piece or stage it is comes from the configuration tables.
 */
#include "server/Facts.h"

#include <algorithm>

namespace server {

int Facts::placeOf(const Realm& realm, const std::string& uid) {
    // Places count from 1 in ladder order. An id that is not on the ladder gets its size plus one:
    // 201 on a ladder of 200.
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

int Facts::teamPower() const {
    int sum = 0;
    for (const Cmd::Hero& hero : m_me.heroes())
        if (std::ranges::find(m_me.team(), hero.id()) != m_me.team().end()) sum += powerOf(dressed(m_me, hero));
    return sum;
}

int Facts::stars(int stage) const {
    const auto found = m_me.stages().find(stage);
    // A stage without a record counts as no stars.
    return found == m_me.stages().end() ? 0 : found->second.stars();
}
int Facts::campaignStars() const {
    // Only checkpoints of type 1 and 2 are added up.
    int sum = 0;
    for (const auto& [id, stage] : m_me.stages())
        if (const int type = tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type; type == 1 || type == 2) sum += stage.stars();
    return sum;
}

}  // namespace server
