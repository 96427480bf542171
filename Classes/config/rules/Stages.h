#pragma once

#include "config/LocalDataManger.h"

namespace rules {

int bossOf(const tab_checkpoints_sysDataStruct& stage);  // the card of its first monster that is marked as boss

constexpr bool isSpecialCopy(int type) { return type == 6 || type == 11 || type == 12; }  // by `checkpoint_type`
// Where the tries of a stage are counted: those of a special copy on its first one.
constexpr int countedOn(int stage, int type) { return isSpecialCopy(type) ? stage / 10 * 10 + 1 : stage; }

}  // namespace rules
