/*
 * Puts numbers into words: large counts become a short number with a unit text, single digits a
 * Chinese numeral.
 */
#include "app/QvCommon.h"
#include "config/StrSplit.h"

#include <cstdlib>

std::string StrSplit::numberToChina(int count) {
    const struct { long from; int divisor, text; } units[] = {{100000, 100000, 10396}, {10000, 10000, 10397}, {1000, 1000, 10398},
                                                              {100, 100, 10399}};
    if (count >= 100000 && count < 200000) return QvCommon::GetLGStr(10395);
    // The largest unit that fits wins and the rest is cut off: 25999 gives "2" and text 10397.
    for (const auto& unit : units)
        if (std::labs(count) >= unit.from) return std::to_string(count / unit.divisor) + QvCommon::GetLGStr(unit.text);
    return "";
}

std::string StrSplit::numberToChinese(int digit) {
    static const char* const numerals[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    return digit >= 0 && digit <= 9 ? numerals[digit] : "";
}
