#include "backend/replies/Members.h"

#include <stdexcept>

#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"

namespace backend {

using engine::Json;
using foundation::Present;

namespace {

const Json& Check(bool isRight, const Json& value, const char* what) {
    if (!isRight)
        throw std::invalid_argument(std::string("It has a ") + value.type_name() + " in place of " + what + ".");
    return value;
}

}  // namespace

std::string ToText(const Json& value) { return foundation::AsText(Check(value.is_primitive(), value, "a text")); }

std::optional<int> ToNumber(const Json& value) {
    constexpr int kMost = 1'000'000'000;
    const auto number = foundation::AsNumber(value);
    return number && -kMost <= *number && *number <= kMost ? number : std::nullopt;
}

std::string TextIn(const Json& object, const char* name) {
    const Json* member = Present(object, name);
    return member ? ToText(*member) : "";
}

int NumberIn(const Json& object, const char* name, int byDefault) {
    const Json* member = Present(object, name);
    if (!member) return byDefault;
    const auto number = ToNumber(*member);
    Check(number.has_value(), *member, "a number");
    return *number;
}

bool FlagIn(const Json& object, const char* name, bool byDefault) {
    const Json* member = Present(object, name);
    return member ? Check(member->is_boolean(), *member, "a flag").get<bool>() : byDefault;
}

const Json& ListIn(const Json& object, const char* name) {
    static const Json none = Json::array();
    const Json* member = Present(object, name);
    return member ? List(*member) : none;
}

const Json& ObjectIn(const Json& object, const char* name) {
    static const Json none = Json::object();
    const Json* member = Present(object, name);
    return member ? Object(*member) : none;
}

const Json& List(const Json& value) { return Check(value.is_array(), value, "a list"); }
const Json& Object(const Json& value) { return Check(value.is_object(), value, "an object"); }

Json ParseReply(const std::string& text) {
    auto reply = engine::ParseJson(text);
    if (!reply) throw std::invalid_argument("It is no JSON.");
    return *std::move(reply);
}

}  // namespace backend
