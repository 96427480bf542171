/*
 * Reads single members out of a JSON object without ever failing: broken text, a missing member or
 * one of another kind gives an empty text, 0 or an empty list. The parsed value is shared and
 * stays unchanged.
 */
#include "engine/json.h"

#include <nlohmann/json.hpp>

namespace engine {

using Value = nlohmann::json;

// The reference points into the value that `in` holds, or to one lasting null.
static const Value& member(const std::shared_ptr<const void>& in, std::string_view name) {
    static const Value& nothing = *new Value;
    const auto& all = *static_cast<const Value*>(in.get());
    const auto found = all.find(name);  // the end, too, where it is no object
    return found == all.end() ? nothing : *found;
}

// The last argument turns exceptions off; broken text becomes a value without members.
Json::Json(const std::string& text) : m_value(std::make_shared<Value>(Value::parse(text, nullptr, false))) {}

std::string Json::text(std::string_view name) const {
    const Value& found = member(m_value, name);
    return found.is_string() ? found.get<std::string>() : "";
}
double Json::number(std::string_view name) const {
    const Value& found = member(m_value, name);
    return found.is_number() ? found.get<double>() : 0;
}
std::vector<std::string> Json::texts(std::string_view name) const {
    std::vector<std::string> all;
    const Value& found = member(m_value, name);
    if (!found.is_array()) return all;
    // Elements of other kinds are left out, so positions may shift.
    for (const Value& one : found)
        if (one.is_string()) all.push_back(one.get<std::string>());
    return all;
}

}  // namespace engine
