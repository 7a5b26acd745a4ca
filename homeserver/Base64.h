#pragma once

#include <string>

namespace homeserver {

std::string ToBase64(const std::string& bytes);
/// What a client sent. Throws Refusal for a text that isn't base64.
std::string FromBase64(const std::string& text);

}  // namespace homeserver
