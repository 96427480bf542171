/*
 * Takes a fight from its opening to its result. openFight notes on the account which command will
 * bring the result, and drawDrops settles the loot, putting it both into the reply and into the
 * open fight. When the result comes, fightOf checks that it belongs to that fight, and fighters
 * finds the heroes it names.
 */
#include "server/Fights.h"

#include "config/StrSplit.h"

namespace server {

tab_checkpoints_sysDataStruct stageRow(int stage) {
    auto row = tables().getConfigtab_checkpoints_sysDataST(stage);
    // An unknown stage is recognised by a row whose id is not the one asked for.
    require(row.id == stage, Malformed);
    return row;
}

void needLevel(const Account& me, int feature) {
    require(me.level() >= tables().getConfigtab_system_open_sysDataST(feature).open_num, NotYetOpen);
}

Fight& openFight(Account& me, int command, int stage, const std::string& opponent) {
    // Clearing first keeps drops of an earlier fight out of the new one.
    me.clear_fight();
    Fight& fight = *me.mutable_fight();
    fight.set_command(command);
    fight.set_stage(stage);
    fight.set_opponent(opponent);
    return fight;
}

const Fight& fightOf(const Account& me, int command) {
    require(me.has_fight() && me.fight().command() == command, BadResult);
    return me.fight();
}

std::vector<Cmd::Hero*> fighters(Account& me, const google::protobuf::RepeatedPtrField<Cmd::HeroAttribute>& told) {
    std::vector<Cmd::Hero*> team;
    for (const Cmd::HeroAttribute& one : told) {
        Cmd::Hero* const hero = Holdings(me).findHero(one.hid());
        // The size is checked before adding, so a sixth hero refuses the result. Equal pointers
        // reveal a hero named twice.
        require(hero && team.size() < 5 && std::ranges::find(team, hero) == team.end(), BadResult);
        team.push_back(hero);
    }
    return team;
}

Cmd::EnterTower_Response drawDrops(Fight& fight, const tab_checkpoints_sysDataStruct& stage, bool firstWin) {
    Cmd::EnterTower_Response reply;
    const std::string monsters[] = {stage.checkpoint_monsters, stage.checkpoint_monsters2, stage.checkpoint_monsters3};
    // One wave for each comma-separated resource, but the reply has only three rooms.
    const int waves = std::min(3, int(StrSplit::split(stage.checkpoint_resource, ",").size()));
    // The mutable calls create a room, so they are made only for waves that exist.
    Cmd::TowerRoom* const rooms[] = {reply.mutable_one(), waves > 1 ? reply.mutable_two() : nullptr,
                                     waves > 2 ? reply.mutable_thr() : nullptr};
    for (int wave = 0; wave < waves; ++wave) {
        std::vector<std::vector<int>> entries;
        // Entries with fewer than six numbers are dropped, because index 5 is read below.
        for (const auto& one : StrSplit::split(monsters[wave], ";"))
            if (auto numbers = numbersOf(one); numbers.size() >= 6) entries.push_back(std::move(numbers));
        if (entries.empty()) continue;
        const bool last = wave == waves - 1;
        const auto boss = std::find_if(entries.begin(), entries.end(), [](const auto& one) { return one[1] == 1; });
        Cmd::Monster& carrier = *rooms[wave]->add_list();
        // The first monster carries the loot, except in the last wave, where an entry with 1 at
        // index 1 goes before it.
        carrier.set_sit(last && boss != entries.end() ? (*boss)[5] : entries[0][5]);
        std::vector<rules::Pair> drops;
        const auto choices = pairsOf(last ? stage.boss_drop_items : stage.drop_items);
        if (!choices.empty()) drops.push_back(choices[size_t(Turn::dice(int(choices.size())))]);
        if (last && firstWin)
            for (const rules::Pair& one : pairsOf(stage.first_blood_drop)) drops.push_back(one);
        for (const auto& [item, count] : drops) {
            Cmd::SimpleItem& shown = *carrier.add_list();
            shown.set_tid(item);
            shown.set_num(count);
            Gift& promised = *fight.add_drops();
            promised.set_tid(item);
            promised.set_count(count);
        }
    }
    return reply;
}

}  // namespace server
