/*
 * Turns a scrambled table file into rows. The text is read and unscrambled, parsed as XML, and
 * each row element goes to a callback that pulls its fields out by name. ConfigTable::load joins
 * these steps and stores every row masked with a key drawn once per run. A RowText points into the
 * parsed document, so it is good only during the callback.
 */
#include "config/ConfigTable.h"

#include "engine/clock.h"
#include "engine/files.h"
#include "engine/words.h"

#include <bit>
#include <cstdlib>
#include <rapidxml/rapidxml.hpp>

namespace config {

namespace {
using Element = rapidxml::xml_node<>;
constexpr unsigned char scrambleKey[] = {TABLE_KEY};
}  // namespace

void scramble(std::string& bytes) {
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = char(bytes[i] ^ scrambleKey[i % sizeof scrambleKey]);
}

std::string tableText(const std::string& path) {
    std::string text = engine::Files::read(path).value_or("");
    scramble(text);
    // Without a zero byte find() answers npos, so the text keeps its size; otherwise everything
    // from the first zero on is dropped.
    text.resize(std::min(text.find('\0'), text.size()));
    return text;
}

std::string_view RowText::operator[](const char* field) const {
    const Element* found = static_cast<const Element*>(m_element)->first_node(field);
    return found ? std::string_view(found->value(), found->value_size()) : std::string_view();
}
// Values end in a zero byte: the parser writes one behind each.
void RowText::read(const char* field, int& value) const {
    const std::string_view text = (*this)[field];
    value = text.empty() ? 0 : std::atoi(text.data());
}
void RowText::read(const char* field, bool& value) const {
    int number = 0;
    read(field, number);
    value = number != 0;
}
void RowText::read(const char* field, float& value) const {
    const std::string_view text = (*this)[field];
    value = text.empty() ? 0 : float(std::strtod(text.data(), nullptr));
}

bool eachRow(const std::string& name, std::string text, const std::function<void(const RowText&)>& row) {
    rapidxml::xml_document<> document;
    try {
        // The parser writes into this buffer and its nodes point there, so eachRow works on a copy
        // of its own.
        document.parse<0>(text.data());
    } catch (const rapidxml::parse_error& wrong) {
        engine::log("[ LocalDataManger ] the table %s cannot be read: %s", name, wrong.what());
        return false;
    }
    const Element* root = document.first_node();
    // The first row is the first child called "id"; after it every sibling element counts,
    // whatever its name.
    for (const Element* one = root ? root->first_node("id") : nullptr; one; one = one->next_sibling())
        if (one->type() == rapidxml::node_element) row(RowText(one));
    return true;
}

// The lowest bit is forced on: a key of zero would mask nothing, and neither would a zero low
// byte, which is all that texts use.
Mask::Mask() : m_key(engine::randomNumber() | 1) {}
const Mask& Mask::ofThisRun() {
    static const Mask one;
    return one;
}
void Mask::turn(float& value) const { value = std::bit_cast<float>(std::bit_cast<unsigned>(value) ^ m_key); }
void Mask::turn(std::string& value) const {
    for (char& byte : value) byte = char(byte ^ char(m_key));
}

}  // namespace config
