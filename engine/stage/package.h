#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace engine {

nlohmann::json readPackage(const std::string& file);  // null: missing or malformed

}  // namespace engine
