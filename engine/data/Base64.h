#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The bytes behind a text in Base64, or nothing when it is none.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
