#pragma once

#include "engine/geometry.h"

#include <map>
#include <string>
#include <vector>

class BaseSprite;

// Angles, ways and meeting points on the battlefield. Angles are in degrees, counter-clockwise from the right.
struct PointUtil {
    static float getJiaoDuWithTowPoint(engine::Point a, engine::Point b);  // of the way from b to a
    static engine::Point getVec2With(float length, float angle);
    static engine::Point Vec2WithAttackSpace(int direction);               // 1 to 6, the neighbours of a cell; else (0, 0)
    static int getAttackSpace(const std::map<int, BaseSprite*>& units, const std::vector<int>& cells);  // the first free one, or -1
    static engine::Point getMoveToPoint(engine::Point from, engine::Point to, int step);  // no further than to

    // Two units walk towards one another until both are in reach: how long each walks, and how far.
    struct Walk {
        engine::Point place;
        int speed, range;
        float time = 0, length = 0;
    };
    static void TwoSpriteMoveAttackTimeAndLenth(Walk& one, Walk& other);
};

// Texts that never come twice while the program runs.
struct OnlyMarking {
    static std::string getNewMarking();
};
