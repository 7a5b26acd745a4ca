#pragma once

#include <string>

namespace foundation {

/// Such as "2.3.1".
std::string AppVersion();

}  // namespace foundation
