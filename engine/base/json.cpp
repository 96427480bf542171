#include "engine/json.h"

#include <nlohmann/json.hpp>

namespace engine {

struct Json::Value {
    nlohmann::json data;
};

Json::Json(const std::string& text) {
    auto data = nlohmann::json::parse(text, nullptr, false);
    if (data.is_object()) m_value = std::make_shared<Value>(Value{std::move(data)});
}

static const nlohmann::json& member(const nlohmann::json* in, std::string_view name) {
    static const nlohmann::json& nothing = *new nlohmann::json;
    if (!in || !in->is_object()) return nothing;
    const auto found = in->find(name);
    return found == in->end() ? nothing : *found;
}
#define MEMBER(name) member(m_value ? &m_value->data : nullptr, name)

Json Json::at(std::string_view name) const {
    Json inner;
    const auto& found = MEMBER(name);
    if (found.is_object()) inner.m_value = std::make_shared<Value>(Value{found});
    return inner;
}
std::string Json::text(std::string_view name) const {
    const auto& found = MEMBER(name);
    return found.is_string() ? found.get<std::string>() : "";
}
double Json::number(std::string_view name, double otherwise) const {
    const auto& found = MEMBER(name);
    return found.is_number() ? found.get<double>() : otherwise;
}
bool Json::flag(std::string_view name, bool otherwise) const {
    const auto& found = MEMBER(name);
    return found.is_boolean() ? found.get<bool>() : otherwise;
}
std::vector<Json> Json::list(std::string_view name) const {
    std::vector<Json> all;
    for (const auto& one : MEMBER(name)) {
        Json inner;
        if (one.is_object()) inner.m_value = std::make_shared<Value>(Value{one});
        all.push_back(inner);
    }
    return all;
}
std::vector<std::string> Json::texts(std::string_view name) const {
    std::vector<std::string> all;
    for (const auto& one : MEMBER(name))
        if (one.is_string()) all.push_back(one.get<std::string>());
    return all;
}
#undef MEMBER

}  // namespace engine
