#pragma once

#include "server/Turn.h"

namespace server {

// Whoever is met in lists: the players of this server and the hundred that it makes up, seen alike.
struct Person {
    std::string uid, name;
    int figure = 0, level = 1, honour = 0;
    std::vector<int> seats;         // whom it sends out, by place; 0: nobody
    std::vector<Cmd::Hero> heroes;  // the same
    int power() const;
};
int powerOf(const Cmd::Hero& hero);  // as the game shows it, with all that the hero has learnt and wears in its ilist
Cmd::Hero dressed(const Account& account, Cmd::Hero hero);  // with its equipment in it
inline int throneHonour(int won) { return won > 0 ? 10000 + 100 * won : 0; }

constexpr int madeUpPeople = 100;
std::string madeUp(int k);               // its user id
int numberOfMadeUp(const std::string& uid);  // or -1
inline const auto& arenaTeam(const Account& account) {  // the main one, until another is chosen
    return account.defence().empty() ? account.team() : account.defence();
}
std::optional<Person> person(Turn& turn, const std::string& uid, bool defending = false);
std::string seen(std::string name);  // as it is read: spaces don't make it another one
bool isNameTaken(Turn& turn, const std::string& name);

template <class Role> void introduce(Role& role, const Person& person) {
    role.set_uid(person.uid);
    role.set_rolename(person.name);
    role.set_mclv(person.level);
    role.set_figure(person.figure);
}
template <class Role> void lineUp(Role& role, const Person& person) {  // the opponents of a fight
    for (const int hero : person.seats) role.add_seat(hero);
    for (const Cmd::Hero& hero : person.heroes) *role.add_hlist() = hero;
}
Cmd::Simple_Role simpleRole(const Person& person);
Cmd::Simple_ArenaRole rankedRole(const Person& person, int rank);

}  // namespace server
