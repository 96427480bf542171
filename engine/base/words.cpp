/*
 * Fills printf-like formats with typed values, measures and shortens UTF-8 text by characters
 * instead of bytes, and wraps text and lists as data objects. characters() and dropLastCharacter()
 * both advance by firstCharacter(), so they agree on where a character ends. Reading data of
 * another kind gives an empty text, 0 or null.
 */
#include "engine/data.h"

#include <cstdio>

namespace engine {

std::string inside::write(const char* format, std::initializer_list<Value> values) {
    std::string out;
    int at = 0, from = 0;
    const auto literal = [&](int to) {
        for (; from < to; ++from) {
            out += format[from];
            if (format[from] == '%') ++from;
        }
    };
    for (const Value& value : values) {
        const Field field = nextField(format, at);
        // Goes back from the field's last letter to its '%'. In "worker %s" at is 9 and start
        // becomes 7, so literal() copies "worker " and the next literal text begins at 9.
        int start = at - 1;
        while (format[start] != '%') --start;
        literal(start);
        from = at;
        std::string one(format + start, format + at);
        char number[400];
        if (const auto* text = std::get_if<std::string_view>(&value)) {
            out += *text;
        } else if (field == Field::Whole) {
            // The value is passed as long long, so "%5d" has to become "%5lld".
            one.insert(one.size() - 1, "ll");
            out.append(number, size_t(std::snprintf(number, sizeof number, one.c_str(), std::get<long long>(value))));
        } else {
            const double decimal = value.index() == 1 ? std::get<double>(value) : double(std::get<long long>(value));
            out.append(number, size_t(std::snprintf(number, sizeof number, one.c_str(), decimal)));
        }
    }
    literal(int(std::string_view(format).size()));
    return out;
}

// Broken or cut-off UTF-8 counts as one byte, so loops over a text still move on. 0xC3 0xA9 gives
// 2, a lone 0xC3 gives 1. The text must not be empty.
static size_t firstCharacter(std::string_view text) {  // its bytes
    const auto first = static_cast<unsigned char>(text.front());
    const size_t length = first < 0xc0 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    for (size_t i = 1; i < length; ++i)
        if (i == text.size() || (text[i] & 0xc0) != 0x80) return 1;
    return length;
}

int characters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); text.remove_prefix(firstCharacter(text))) ++count;
    return count;
}

void dropLastCharacter(std::string& text) {
    size_t last = 0;
    for (size_t at = 0; at < text.size(); at += firstCharacter(std::string_view(text).substr(at))) last = at;
    text.resize(last);
}

Object* dataOf(std::string text) { return &make<TextData>(std::move(text)); }
Object* dataOf(int number) { return dataOf(std::to_string(number)); }
Object* dataOf(const std::vector<std::string>& texts) {
    auto& list = make<ListData>();
    for (const auto& text : texts) list.items.push_back(dataOf(text));
    return &list;
}
std::string textOf(const Object* data) {
    const auto* text = as<TextData>(data);
    return text ? text->text : "";
}
int numberOf(const Object* data) { return std::atoi(textOf(data).c_str()); }
Object* itemOf(const Object* data, int index) {
    const auto* list = as<ListData>(data);
    return list && index >= 0 && index < int(list->items.size()) ? list->items[size_t(index)].get() : nullptr;
}

}  // namespace engine
