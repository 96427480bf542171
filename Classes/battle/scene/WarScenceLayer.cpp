#include "battle/scene/WarScenceLayer.h"
#include "battle/scene/AStarMap6SideManger.h"
#include "battle/scene/Box2dWordManger.h"
