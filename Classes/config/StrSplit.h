#pragma once

#include <string>
#include <vector>

struct StrSplit {
    // At every character of `delimiters`; no piece is ever empty.
    static std::vector<std::string> split(const std::string& text, const std::string& delimiters);
    // At each whole separator; appends all pieces, empty ones, too.
    static void split(const std::string& text, const std::string& separator, std::vector<std::string>& pieces);

    static std::string numberToChina(int count);     // "3千"; below 100 nothing
    static std::string numberToChinese(int digit);   // one numeral
};
