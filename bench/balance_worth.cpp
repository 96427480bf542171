// Does what the game sells and praises help whoever has it? The same battles with and without each skill, aura and piece of
// equipment, and how many casts of a skill reach somebody.
#include "bench/balance.h"
#include "config/rules/EffectKind.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"

#include <cmath>
#include <cstdio>
#include <set>

namespace {

struct Side {
    std::vector<int> cards;
    int level = 30;
    Cmd::HeroList heroes() const {
        Cmd::HeroList list = Team{cards, level, 6}.heroes();  // of this quality all skills are open
        for (Cmd::Hero& hero : *list.mutable_list())
            for (Cmd::SkillInfo& skill : *hero.mutable_list()) skill.set_level(15);
        return list;
    }
};
struct Sides {
    Side ours, theirs;
    explicit Sides(int hero) {  // no card stands on both
        for (const int card : {1002, 1001, 1018, 1004, 1005})
            if (ours.cards.size() < 4 && card != hero) ours.cards.push_back(card);
        ours.cards.push_back(hero);
        for (const int card : {1012, 1011, 1024, 1008, 1015, 1016})
            if (theirs.cards.size() < 5 && card != hero) theirs.cards.push_back(card);
    }
};

float blood(const Units& side) {  // 0 to 1
    float sum = 0;
    for (BaseSprite* unit : side)
        if (unit) sum += unit->m_bloodBar->fraction() / 5;
    return sum;
}

struct Casts { int all = 0, found = 0; };

// What our side has left more than theirs. `slot`: of the skill of our first hero whose casts are counted.
float play(Fight& fight, const Sides& sides, uint32_t seed, const Cmd::ItemList& worn, int slot, Casts& casts) {
    fight.player.seed(seed);
    fight.sent.clear();
    std::vector<std::string> lineup;
    Cmd::PrisonEnter_Response enter;
    for (const int card : sides.ours.cards) lineup.push_back(std::to_string(card));
    for (const int card : sides.theirs.cards) enter.add_seat(card);
    *enter.mutable_hlist() = sides.theirs.heroes().list();
    account().initItemList(worn);
    account().initHeroList(sides.ours.heroes());
    account().setNomalLineup(lineup);
    account().setFightLineup(lineup);
    account().initPrisonEnterFromNet(enter);
    fight.enter(0, PrisonWar);

    bool casting = false;
    float waits = 0;  // for the cast to reach somebody
    for (float time = 0; time < 150 && !fight.isOver(); time += 0.1f) {
        fight.player.wait(0.1f);
        if (slot < 0 || !fight.war) continue;
        const Units ours = fight.war->getOurHeroVector();
        const int card = sides.ours.cards.back();
        const auto found = std::ranges::find_if(ours, [&](BaseSprite* unit) { return unit && unit->m_cardId == card; });
        BaseSprite* const hero = found == ours.end() ? nullptr : found->get();
        const int state = slot == 0 ? BaseSprite::Magic : BaseSprite::AttackPlaying;
        const bool now = hero && hero->m_actionState == state && (slot == 0 || hero->m_curSkillIndex == slot);
        if (now && !casting) ++casts.all, waits = 4;
        casting = now;
        for (const Units& side : {ours, fight.war->getEnemyHeroVector()})
            for (BaseSprite* unit : side)
                if (waits > 0 && unit && unit->m_skillEffectState[Evade]) ++casts.found, waits = 0;
        waits -= 0.1f;
    }
    return fight.war ? blood(fight.war->getOurHeroVector()) - blood(fight.war->getEnemyHeroVector()) : 0;
}

// Opponents of a level at which the fight is open: else nothing that one hero has could be seen in its end.
Sides evenSides(Fight& fight, int hero) {
    Sides sides(hero);
    int low = 15, high = 60;
    while (high - low > 1) {
        sides.theirs.level = (low + high) / 2;
        float sum = 0;
        Casts none;
        for (uint32_t seed = 101; seed <= 108; ++seed) sum += play(fight, sides, seed, {}, -1, none);
        (sum > 0 ? low : high) = sides.theirs.level;
    }
    return sides;
}

// Nothing in the game gives this state: whom a skill reaches wears it for half a second, and it changes nothing.
void mark(int skill) {
    constexpr int id = 219999;
    auto row = tables().getConfigtab_skill_visual_effectDataST(skill);
    tab_skill_effectDataStruct seen;
    seen.id = id;
    seen.skill_demage_type = -1;
    seen.skill_sub_type = row.target_type == 3 ? 3 : 4;
    seen.skill_effect_type = Evade;
    seen.skill_effect_probability = 10000;
    seen.skill_effect_time = 500;
    seen.specil_effect_resource = "-1";
    tables().skill_effect.store(seen);
    const std::string mark = std::to_string(id);  // the last one lands first: opponents may fall, a change of body takes it off
    row.skill_effect_id = row.target_type == 3 ? row.skill_effect_id + "," + mark : mark + "," + row.skill_effect_id;
    tables().skill_visual_effect.store(row);
}

class Proof {
public:
    explicit Proof(Fight& fight) : m_fight(fight) {}
    int looked = 0, bad = 0;

    // Battles with it and without it, more of them while it looks harmful or seems to miss.
    void compare(const std::string& name, const Sides& sides, const std::function<void(bool has)>& give,
                 const Cmd::ItemList& worn = {}, int slot = -1) {
        double sum = 0, squares = 0;
        Casts casts;
        int battles = 0;
        const auto mean = [&] { return sum / battles; };
        const auto misses = [&] { return casts.all && casts.found * 2 <= casts.all; };
        const auto doubt = [&] { return std::sqrt(std::max(1e-6, squares / battles - mean() * mean()) / battles); };
        for (uint32_t seed = 1; seed <= 200; ++seed) {
            Casts none;
            give(true);
            const float with = play(m_fight, sides, seed, worn, slot, casts);
            give(false);
            const float without = play(m_fight, sides, seed, {}, -1, none);
            sum += with - without;
            squares += double(with - without) * (with - without);
            ++battles;
            if (seed >= 16 && mean() > -doubt() && !misses()) break;
        }
        give(true);
        const bool harms = mean() < -2.5 * doubt();
        ++looked, bad += harms || misses();
        std::printf("%s %+.2f +-%.2f", name.c_str(), mean(), doubt());
        if (slot >= 0) std::printf(", finds somebody in %d of %d casts", casts.found, casts.all);
        std::printf("%s%s\n", harms ? "  HARMS" : "", misses() ? "  MISSES" : "");
        std::fflush(stdout);
    }

private:
    Fight& m_fight;
};

}  // namespace

void benchWorth() {
    Fight fight;
    Proof proof(fight);
    std::set<std::string> seen;  // what is always at work is the same for many
    for (const int card : Fight::heroes()) {
        const Sides sides = evenSides(fight, card);
        const auto row = tables().getConfigtab_card_attribute_sysDataST(card);
        using Row = tab_card_attribute_sysDataStruct;
        int slot = 0;
        for (int Row::*skill : {&Row::hero_skill_id1, &Row::hero_skill_id3, &Row::hero_skill_id4, &Row::hero_skill_id5,
                                &Row::hero_skill_id6}) {
            const int id = row.*skill, at = std::exchange(slot, slot ? slot + 1 : 2);
            if (id < 1) continue;
            const auto data = tables().getConfigtab_skill_visual_effectDataST(id);
            const bool active = at < 4;
            if (!active && !seen.insert(data.skill_effect_id).second) continue;
            if (active) mark(id);
            proof.compare(std::to_string(id) + " " + data.skill_name, sides, [&](bool has) {
                Row changed = row;
                if (!has) changed.*skill = -1;
                tables().card_attribute_sys.store(changed);
            }, {}, active ? at : -1);
        }
    }
    const std::map<int, Sides> wearers = {{1002, evenSides(fight, 1002)}, {1004, evenSides(fight, 1004)}};
    for (const int piece : tables().equipbase_sys.ids()) {
        const auto row = tables().getConfigtab_equipbase_sysDataST(piece);
        if (row.equip_quality != 4) continue;  // of the others only the numbers differ
        const int wearer = row.equip_type ? 1004 : 1002;
        Cmd::ItemList worn;
        Cmd::Item& item = *worn.add_list();
        item.set_id(1000001);
        item.set_tid(piece);
        item.set_num(1);
        item.set_level(30);
        item.set_htid(wearer);
        proof.compare(std::to_string(piece) + " " + row.equip_name, wearers.at(wearer), [](bool) {}, worn);
    }
    std::printf("%d skills, auras and pieces, %d do not help (0)\n", proof.looked, proof.bad);
}
