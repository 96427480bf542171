#pragma once

#include "engine/node.h"

class BaseUILayer;

// The classes behind the scenes, so that the hub needs to know none of them. Null when one cannot be built.
struct Scenes {
    static engine::Scene* login();
    static engine::Node* story();
    static BaseUILayer* mainCity();
    static engine::Node* battle(int mapId, int warType);
    static bool isBattle(engine::Node* node);
    static void updateRedPoint(engine::Node* mainCity, int kind);
};
