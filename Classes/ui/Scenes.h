#pragma once

#include "app/QvCommon.h"

// The scenes that the floors below them open; scenes/QvCommonScenes.cpp makes them. Null when one cannot be built.
struct Scenes {
    static Node* story();
    static BaseUILayer* mainCity();
};
