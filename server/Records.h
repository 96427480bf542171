#pragma once

#include "server/People.h"

namespace server {

// Fights between players, as each side reads of them later.
inline void addRecord(google::protobuf::RepeatedPtrField<Cmd::ArenaRecord>& records, const Person& other, int type, bool won) {
    constexpr int kept = 50;
    Cmd::ArenaRecord& record = *records.Add();
    record.set_result(won);
    record.set_type(type);
    record.set_rolename(other.name);
    record.set_mclv(other.level);
    record.set_figure(other.figure);
    record.set_timestamp(int(Turn::now()));
    for (int i = records.size() - 1; i > 0; --i) records.SwapElements(i, i - 1);  // the newest first
    while (records.size() > kept) records.RemoveLast();
}

void fightForPlace(Turn& turn, const std::string& attacker, const std::string& defender, bool won);  // in the arena
void endOldHoldings(Turn& turn);  // of the account's prisoners, with their income by mail
struct Hurt { std::string uid; int damage; };
std::vector<Hurt> bossRanking(Turn& turn);  // the most damage first
int rankIn(const std::vector<Hurt>& ranking, const std::string& uid);  // 0: no fight
void storeTeam(Account& me, const Cmd::Team& wanted, google::protobuf::RepeatedField<int32_t>& team);

}  // namespace server
