/*
 * Works out angles, steps and walking times from the arguments alone; the one thing kept between
 * calls is the counter behind getNewMarking().
 */
#include "spare/PointUtil.h"

#include <cmath>

using engine::Point;

float PointUtil::getJiaoDuWithTowPoint(Point a, Point b) {
    const Point way = a - b;
    return std::atan2(way.y, way.x) * 360 / 6.28318f;
}

Point PointUtil::getVec2With(float length, float angle) {
    return Point{1, 0}.rotated(float(double(angle) * 6.2831852 / 360)) * length;
}

Point PointUtil::Vec2WithAttackSpace(int direction) {
    constexpr float angles[] = {150, 180, -150, -30, 0, 30};
    return direction >= 1 && direction <= 6 ? getVec2With(1, angles[direction - 1]) : Point();
}

int PointUtil::getAttackSpace(const std::map<int, BaseSprite*>& units, const std::vector<int>& cells) {
    // A cell counts as free when the map has no entry for it, and also when its entry is null.
    for (const int cell : cells)
        if (const auto unit = units.find(cell); unit == units.end() || !unit->second) return cell;
    return -1;
}

Point PointUtil::getMoveToPoint(Point from, Point to, int step) {
    // Within one step the end itself comes back, so the unit does not overshoot it.
    return from.distance(to) > float(step) ? from + (to - from).unit() * float(step) : to;
}

void PointUtil::TwoSpriteMoveAttackTimeAndLenth(Walk& one, Walk& other) {
    // With distance 300, speeds 50 and 50, and ranges 100 and 40, one walks (300 - 100) / 100 = 2
    // s; the other goes on alone for 60 / 50 = 1.2 s, so 3.2 s in all.
    one.time = (one.place.distance(other.place) - float(one.range)) / float(one.speed + other.speed);
    const bool reachesLess = one.range < other.range;
    other.time = one.time + float(std::abs(one.range - other.range)) / float(reachesLess ? one.speed : other.speed);
    for (Walk* const walk : {&one, &other}) walk->length = float(walk->speed) * walk->time;
}

std::string OnlyMarking::getNewMarking() {
    static uint64_t last = 0;
    return std::to_string(++last);
}
