#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

namespace homeserver {

using Json = nlohmann::ordered_json;

/// Reads what a client sent. Refuses unreadable text, and text nested or filled beyond what any honest client sends.
Json ParseJson(const std::string& text);

/// Compact, and readable for a client whatever bytes a name may hold.
std::string WriteJson(const Json& json);

}  // namespace homeserver
