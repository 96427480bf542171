#pragma once

#include "server/Turn.h"

namespace server {

// Whoever is met in lists: the players of this server and the hundred that it makes up, seen alike.
struct Person {
    std::string uid, name;
    int figure = 0, level = 1, honour = 0;
    std::vector<Cmd::Hero> heroes;  // the five that it sends out
    int power() const;
};
int powerOf(const Cmd::Hero& hero);

constexpr int madeUpPeople = 100;
std::string madeUp(int k);               // its user id
int numberOfMadeUp(const std::string& uid);  // or -1
std::optional<Person> person(Turn& turn, const std::string& uid, bool defending = false);

Cmd::Simple_Role simpleRole(const Person& person);
Cmd::Simple_ArenaRole rankedRole(const Person& person, int rank);

}  // namespace server
