#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
/// Nothing for a text that isn't base64.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
