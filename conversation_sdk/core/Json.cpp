#include "conversation_sdk/core/Json.h"

#include <stdexcept>

namespace kivo {

engine::Json Json::Parse(std::string_view text) {
    auto json = engine::ParseJson(text);
    if (!json) throw std::runtime_error("This is no JSON.");  // without the text, which may be what a child said
    return *std::move(json);
}

}  // namespace kivo
