#pragma once

#include "config/LocalDataManger.h"

namespace rules {

int bossOf(const tab_checkpoints_sysDataStruct& stage);  // the card of its first monster that is marked as boss

}  // namespace rules
