#pragma once

#include "server/Holdings.h"

namespace server {

tab_checkpoints_sysDataStruct stageRow(int stage);  // refuses an unknown one
void needLevel(const Account& me, int feature);     // a row of the table of openings that asks for a level

// Opens a fight in place of an earlier one. `command` is that of its result.
Fight& openFight(Account& me, int command, int stage, const std::string& opponent = "");
const Fight& fightOf(const Account& me, int command);  // refuses when it is another one
// Every hero in the result must have been sent out.
template <class Attributes, class Team> void checkHeroes(const Attributes& told, const Team& team) {
    for (const Cmd::HeroAttribute& hero : told)
        require(std::find(team.begin(), team.end(), hero.hid()) != team.end(), BadResult);
}
// Whom a battle sent out, when it told so; else the arranged team.
const google::protobuf::RepeatedField<int32_t>& teamOfFight(const Account& me);
int levelSum(const Account& me);  // of all heroes in it

// What the monsters of a stage carry is drawn when the fight begins.
Cmd::EnterTower_Response drawDrops(Fight& fight, const tab_checkpoints_sysDataStruct& stage, bool firstWin);

}  // namespace server
