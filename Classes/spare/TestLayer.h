#pragma once

#include "engine/node.h"

// For developers: a battle on and off the running scene, by two buttons.
class TestLayer : public engine::Node {
public:
    bool init() override;
};
