#pragma once

#include <string>

namespace homeserver {

std::string ToBase64(const std::string& bytes);

}  // namespace homeserver
