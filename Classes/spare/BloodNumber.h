#pragma once

#include "engine/widget.h"

// A whole number as a row of digit pictures round its place. 0 and less show nothing.
class BloodNumber : public engine::Image {
public:
    void setData(int value) {
        if (value == m_value) return;
        m_value = value;
        removeAll();
        const std::string digits = value > 0 ? std::to_string(value) : "";
        for (size_t i = 0; i < digits.size(); ++i) {
            auto& digit = engine::make<engine::Image>(getSprite(digits[i] - '0'));
            digit.position.x = 20 * float(i) - 10 * float(digits.size() - 1);
            add(digit);
        }
    }

    static std::string getSprite(int digit) {  // 10: the mark between digits
        if (digit < 0 || digit > 10) return "";
        return "number" + (digit == 10 ? "_" : std::to_string(digit)) + ".png";
    }

private:
    int m_value = -1;
};
