#include "foundation/helpers/ReplyValues.h"

#include <charconv>
#include <cmath>

#include "engine/data/Json.h"

namespace foundation {
namespace {

template <class Number>
std::optional<Number> Parse(const std::string& text) {
    Number number{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

}  // namespace

const engine::Json* Present(const engine::Json& object, const char* key) {
    const auto member = object.find(key);
    return member == object.end() || member->is_null() ? nullptr : &*member;
}

std::string AsText(const engine::Json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (value.is_boolean()) return value.get<bool>() ? "True" : "False";
    return value.dump();
}

std::optional<int> AsNumber(const engine::Json& value) { return Parse<int>(AsText(value)); }

std::optional<float> AsFraction(const engine::Json& value) {
    const auto number = Parse<float>(AsText(value));
    return number && std::isfinite(*number) ? number : std::nullopt;
}

}  // namespace foundation
