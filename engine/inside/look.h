#pragma once

#include "engine/geometry.h"

namespace engine {

struct Look {  // how a picture is drawn
    float red = 1, green = 1, blue = 1, opacity = 1;
    bool grey = false;
};

struct Matrix {  // x' = a x + c y + left, y' = b x + d y + up
    float a = 1, b = 0, c = 0, d = 1, left = 0, up = 0;

    Point operator()(Point p) const { return {a * p.x + c * p.y + left, b * p.x + d * p.y + up}; }
    Matrix operator*(const Matrix& inner) const {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,
                a * inner.c + c * inner.d, b * inner.c + d * inner.d,
                a * inner.left + c * inner.up + left, b * inner.left + d * inner.up + up};
    }
    Matrix inverse() const {  // of a flat one (scale 0): no point lies in any box
        const float area = a * d - b * c;
        if (area == 0) return {0, 0, 0, 0, NAN, NAN};
        const float f = 1 / area;
        return {d * f, -b * f, -c * f, a * f, (c * up - d * left) * f, (b * left - a * up) * f};
    }
    Matrix moved(Point by) const {  // in its own space
        const Point there = (*this)(by);
        return {a, b, c, d, there.x, there.y};
    }
};

}  // namespace engine
