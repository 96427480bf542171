#pragma once

#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "server/Turn.h"

namespace server {

using Items = google::protobuf::RepeatedPtrField<Cmd::Item>;

enum Balance { Gold, Diamonds, Honour, TowerCurrency, FifthCurrency };
// What is counted for tasks as it happens, by the kind of the task.
enum Counted { CampaignWin = 1, BossFight = 5, TowerWin = 6, Strengthening = 8, SkillLevel = 9, Alchemy = 14, Capture = 29, ThroneFight = 32 };

struct Reward {
    int tid = 0, count = 0;
};
std::vector<Reward> rewardsOf(const std::string& list);  // "id,count;id,count"; "-1" or less: none
std::vector<int> numbersOf(const std::string& list, const std::string& delimiters = ",");

// The one place that changes what an account owns. What cannot be paid refuses the command.
class Holdings {
public:
    explicit Holdings(Account& account) : m_account(account) {}

    int balance(int kind) const;
    void pay(int kind, int amount);
    void earn(int kind, int amount);

    int stack(int item) const;
    void take(int item, int count, Items* list, int status = NoMaterials);  // the new total goes into the list
    // Items by kind: currencies go to their balance, hero cards wait to be turned, equipment becomes pieces of its own.
    // The list gets the new totals; `inTurn`: once for each gift, in order, instead of once for each item.
    void give(int item, int count, Items* list, bool inTurn = false);
    void give(const std::vector<Reward>& rewards, Items* list);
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
    void count(Counted what, int times = 1) { (*m_account.mutable_task_counts())[what] += times; }

    tab_vip_sysDataStruct vip() const { return tables().getConfigtab_vip_sysDataST(242000 + m_account.vip()); }
    tab_city_expDataStruct level() const { return tables().getConfigtab_city_expDataST(8499 + m_account.level()); }

private:
    Account& m_account;
};

// Diamonds for the next use of a day, of which the first ones are free.
inline int priceAfter(int free, int used) { return used < free ? 0 : rules::payGem(used - free); }
// Takes the diamonds for new attempts of the day; `count`: where these begin.
Cmd::ResetArena_Response payReset(Holdings& own, int price, int resets, int count = 0);

int skillOf(const tab_card_attribute_sysDataStruct& card, int place);  // places 0 to 5: skills 1, 3, 4, 5, 6, 7

}  // namespace server
