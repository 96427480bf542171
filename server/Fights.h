#pragma once

#include "server/Holdings.h"

namespace server {

tab_checkpoints_sysDataStruct stageRow(int stage);  // refuses an unknown one
void needLevel(const Account& me, int feature);     // a row of the table of openings that asks for a level

// Opens a fight in place of an earlier one. `command` is that of its result.
Fight& openFight(Account& me, int command, int stage, const std::string& opponent = "");
const Fight& fightOf(const Account& me, int command);  // refuses when it is another one

// Who fought, as the result says: up to five heroes of the account, each once. Refuses any other.
std::vector<Cmd::Hero*> fighters(Account& me, const google::protobuf::RepeatedPtrField<Cmd::HeroAttribute>& told);

// What the monsters of a stage carry is drawn when the fight begins.
Cmd::EnterTower_Response drawDrops(Fight& fight, const tab_checkpoints_sysDataStruct& stage, bool firstWin);

}  // namespace server
