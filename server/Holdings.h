#pragma once

#include "config/rules/Goals.h"
#include "config/rules/Items.h"
#include "config/rules/Levels.h"
#include "config/rules/Prices.h"
#include "server/Turn.h"

namespace server {

using Items = google::protobuf::RepeatedPtrField<Cmd::Item>;

enum Balance { Gold, Diamonds, Honour, TowerCurrency, FifthCurrency };

using rules::numbersOf, rules::pairsOf;

// The one place that changes what an account owns. What cannot be paid refuses the command.
class Holdings {
public:
    explicit Holdings(Account& account) : m_account(account) {}

    int balance(int kind) const;
    void pay(int kind, int amount);
    void earn(int kind, int amount);

    int stack(int item) const;
    int told(int item, int gained) const;       // how replies count it: what is held; of pieces, cards and energy what came
    void take(int item, int count, Items* list, int status = NoMaterials);  // the new total goes into the list
    // Items by kind: currencies go to their balance, hero cards wait to be turned, equipment becomes pieces of its own.
    // The list gets the new totals; `inTurn`: once for each gift, in order, instead of once for each item.
    void give(int item, int count, Items* list, bool inTurn = false);
    void give(const std::vector<rules::Pair>& rewards, Items* list);
    static bool isMoney(int item);
    static int itemFor(rules::ItemSort money);  // the first item that stands for it

    Piece& piece(int id);                       // refuses when it is not there
    static void show(const Piece& piece, Items* list, int wearer);
    Cmd::Hero* findHero(int id);
    Cmd::Hero& hero(int id);
    Cmd::Hero& addHero(int card);
    void openSkills(Cmd::Hero& hero);           // those whose quality is reached

    void gainExperience(int amount);            // the player's
    void gainExperience(Cmd::Hero& hero, int amount);
    void tickEnergy(int64_t now);
    void count(rules::TaskKind what, int times = 1) { (*m_account.mutable_task_counts())[what] += times; }

    tab_vip_sysDataStruct vip() const { return rules::vipRow(m_account.vip()); }
    tab_city_expDataStruct level() const { return rules::levelRow(m_account.level()); }

private:
    Account& m_account;
};

// Takes the diamonds for new attempts of the day; `count`: where these begin.
Cmd::ResetArena_Response payReset(Holdings& own, int price, int resets, int count = 0);

int skillOf(const tab_card_attribute_sysDataStruct& card, int place);  // places 0 to 5: skills 1, 3, 4, 5, 6, 7

}  // namespace server
