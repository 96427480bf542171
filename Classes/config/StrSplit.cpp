/*
 * Cuts texts into pieces: "1,2;;3,4" at ";" gives two pieces from the first method and three from
 * the second.
 */
#include "config/StrSplit.h"

std::vector<std::string> StrSplit::split(const std::string& text, const std::string& delimiters) {
    std::vector<std::string> pieces;
    const std::string_view whole = text.c_str();  // up to its first zero byte
    for (size_t from = 0; (from = whole.find_first_not_of(delimiters, from)) != whole.npos;) {
        const size_t to = std::min(whole.find_first_of(delimiters, from), whole.size());
        pieces.emplace_back(whole.substr(from, to - from));
        from = to;
    }
    return pieces;
}

void StrSplit::split(const std::string& text, const std::string& separator, std::vector<std::string>& pieces) {
    size_t from = 0;
    // An empty separator would be found at `from` again and again without advancing, so the text
    // then stays whole.
    if (!separator.empty())
        for (size_t to; (to = text.find(separator, from)) != text.npos; from = to + separator.size())
            pieces.push_back(text.substr(from, to - from));
    pieces.push_back(text.substr(from));
}
