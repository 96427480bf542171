#include "engine/json.h"

#include <nlohmann/json.hpp>

namespace engine {

using Value = nlohmann::json;

static const Value& member(const std::shared_ptr<const void>& in, std::string_view name) {
    static const Value& nothing = *new Value;
    const auto* object = static_cast<const Value*>(in.get());
    if (!object) return nothing;
    const auto found = object->find(name);
    return found == object->end() ? nothing : *found;
}

Json::Json(const std::string& text) {
    auto all = std::make_shared<Value>(Value::parse(text, nullptr, false));
    if (all->is_object()) m_value = std::move(all);
}

Json Json::at(std::string_view name) const {
    const Value& found = member(m_value, name);
    Json inner;
    if (found.is_object()) inner.m_value = {m_value, &found};
    return inner;
}
std::string Json::text(std::string_view name) const {
    const Value& found = member(m_value, name);
    return found.is_string() ? found.get<std::string>() : "";
}
double Json::number(std::string_view name, double otherwise) const {
    const Value& found = member(m_value, name);
    return found.is_number() ? found.get<double>() : otherwise;
}
bool Json::flag(std::string_view name, bool otherwise) const {
    const Value& found = member(m_value, name);
    return found.is_boolean() ? found.get<bool>() : otherwise;
}
std::vector<Json> Json::list(std::string_view name) const {
    std::vector<Json> all;
    const Value& found = member(m_value, name);
    if (!found.is_array()) return all;
    for (const Value& one : found) {
        Json inner;
        if (one.is_object()) inner.m_value = {m_value, &one};
        all.push_back(inner);
    }
    return all;
}
std::vector<std::string> Json::texts(std::string_view name) const {
    std::vector<std::string> all;
    const Value& found = member(m_value, name);
    if (!found.is_array()) return all;
    for (const Value& one : found)
        if (one.is_string()) all.push_back(one.get<std::string>());
    return all;
}

}  // namespace engine
