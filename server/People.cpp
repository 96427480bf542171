/*
 * Builds the persons shown in lists and fights from two sources: invented ones, computed afresh
 * from their number, and real accounts, read through the turn. Both end as the same Person, from
 * which the role messages are filled. The user id alone decides between them, so the ids 900000 to
 * 900099 belong to the invented ones. Nothing invented is stored here; the same number and tables
 * give the same person again.
 */
#include "server/People.h"

#include "config/rules/HeroValues.h"
#include "config/rules/Names.h"
#include "server/Holdings.h"

#include <algorithm>

namespace server {

namespace {

constexpr int firstMadeUp = 900000, lastHeroCard = 1499;

std::vector<int> heroCards() {
    std::vector<int> cards = tables().card_attribute_sys.ids();
    std::erase_if(cards, [](int id) { return id > lastHeroCard; });
    return cards;
}

Person madeUpPerson(int k) {
    Person person;
    person.uid = madeUp(k);
    person.name = rules::playerName(unsigned(k), unsigned(7 * k + k / 20), unsigned(11 * k));  // nobody is called like his neighbour
    person.figure = 12400 + k % std::max(1, tables().role_icon_data.count());
    const int top = std::min(60, tables().city_exp.count());
    // Falls evenly with k: with a top of 60, number 0 gets 1 + 99 * 59 / 99 = 60 and number 99
    // gets 1.
    person.level = 1 + (madeUpPeople - 1 - k) * (top - 1) / (madeUpPeople - 1);
    // Numbers 0 to 18 have honour, from 11900 down to 10100; from 19 on the argument is no longer
    // positive and gives 0.
    person.honour = throneHonour(19 - k);
    const auto cards = heroCards();
    for (int i = 0; i < 5 && !cards.empty(); ++i) {
        const auto card = tables().getConfigtab_card_attribute_sysDataST(cards[size_t(k + i) % cards.size()]);
        Cmd::Hero hero;
        hero.set_id(card.id);
        hero.set_tid(card.id);
        hero.set_level(person.level);
        hero.set_exptub(0);
        hero.set_advlv(card.hero_star);
        hero.set_qualv(std::min(13, person.level / 5));
        for (int place = 0; place < 6; ++place) {
            const auto skill = tables().getConfigtab_skill_visual_effectDataST(skillOf(card, place));
            Cmd::SkillInfo& info = *hero.add_list();
            info.set_tid(skillOf(card, place));
            info.set_index(place);
            // The first place is open at once, the others wait for the hero's quality. An open
            // skill has at least level 1, a closed one 0, which powerOf() reads as closed.
            const bool open = place == 0 || (skill.id > 0 && hero.qualv() >= skill.quality_demand);
            info.set_level(open ? std::max(1, person.level + 1 - skill.level_demand) : 0);
        }
        person.seats.push_back(card.id);
        person.heroes.push_back(std::move(hero));
    }
    return person;
}

}  // namespace

int powerOf(const Cmd::Hero& from) {
    rules::HeroState hero{from.tid(), from.level(), from.advlv(), from.qualv(), {}, {}, {}};
    for (int i = 0; i < std::min(6, from.list_size()); ++i) {
        // Entry 0 goes to slot 0 and entries 1 to 5 go to slots 2 to 6; slot 1 is left as it was.
        const int slot = i == 0 ? 0 : i + 1;  // the normal attack is not in the list
        hero.skillLevels[slot] = from.list(i).level();
        hero.skillOpen[slot] = i == 0 || from.list(i).level() > 0;
    }
    for (const Cmd::Item& piece : from.ilist()) hero.worn.push_back({piece.tid(), piece.level()});
    return rules::valuesOf(hero).power;
}
int Person::power() const {
    int sum = 0;
    for (const Cmd::Hero& hero : heroes) sum += powerOf(hero);
    return sum;
}

Cmd::Hero dressed(const Account& account, Cmd::Hero hero) {
    // Works on a copy: the pieces go into its ilist, and the account's own hero stays as it is.
    for (const Piece& piece : account.pieces())
        if (piece.wearer() == hero.id()) Holdings::show(piece, hero.mutable_ilist(), hero.id());
    return hero;
}

std::string madeUp(int k) { return std::to_string(firstMadeUp + k); }
int numberOfMadeUp(const std::string& uid) {
    const long number = std::strtol(uid.c_str(), nullptr, 10);
    const bool within = number >= firstMadeUp && number < firstMadeUp + madeUpPeople;
    // Writing the number again refuses other spellings: "0900007" and "900007x" both parse to
    // 900007 but give -1.
    return within && std::to_string(number) == uid ? int(number) - firstMadeUp : -1;
}

std::optional<Person> person(Turn& turn, const std::string& uid, bool defending) {
    if (const int k = numberOfMadeUp(uid); k >= 0) return madeUpPerson(k);
    const Account* account = turn.see(uid);
    if (!account) return {};
    Person person;
    person.uid = uid;
    person.name = account->name();
    person.figure = account->figure();
    person.level = account->level();
    person.honour = throneHonour(account->throne_won());
    const auto& team = defending ? arenaTeam(*account) : account->team();
    person.seats.assign(team.begin(), team.end());
    // In team order; an id that fits no hero adds none, so this list can be shorter than the
    // seats.
    for (const int id : team)
        for (const Cmd::Hero& hero : account->heroes())
            if (hero.id() == id) person.heroes.push_back(dressed(*account, hero));
    return person;
}

std::string seen(std::string name) {
    for (const std::string space : {" ", "\u00a0", "\u00ad", "\u3000"})  // what the game's font leaves blank
        for (size_t at = 0; (at = name.find(space, at)) != name.npos;) name.erase(at, space.size());
    return name;
}
bool isNameTaken(Turn& turn, const std::string& name) {
    std::vector<std::string> others = turn.everyone();
    // The player's own present name does not count as taken.
    std::erase(others, turn.uid());
    for (int k = 0; k < madeUpPeople; ++k) others.push_back(madeUp(k));
    return std::ranges::any_of(others, [&](const std::string& uid) {
        const auto one = person(turn, uid);
        return one && seen(one->name) == seen(name);
    });
}

Cmd::Simple_Role simpleRole(const Person& person) {
    Cmd::Simple_Role role;
    introduce(role, person);
    return role;
}

Cmd::Simple_ArenaRole rankedRole(const Person& person, int rank) {
    Cmd::Simple_ArenaRole role;
    introduce(role, person);
    role.set_rank(rank);
    role.set_ftcapacity(person.power());
    return role;
}

}  // namespace server
