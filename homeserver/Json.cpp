#include "homeserver/Json.h"

#include <nlohmann/json.hpp>

#include "homeserver/http/Refusal.h"

namespace homeserver {
namespace {

constexpr int kDeepest = 16;
constexpr int kMostMembers = 10'000;  // finding one in an ordered object takes longer the more there are

}  // namespace

Json ParseJson(const std::string& text) {
    int members = 0;
    auto bound = [&](int depth, Json::parse_event_t event, const Json&) {
        members += event == Json::parse_event_t::key;
        if (depth > kDeepest || members > kMostMembers) throw Refusal{413, "Too much at once."};
        return true;
    };
    try {
        return Json::parse(text, bound);
    } catch (const Json::parse_error&) {
        throw Refusal{400, "This is no JSON."};
    }
}

std::string WriteJson(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

}  // namespace homeserver
