#pragma once

#include <string>

namespace kivo {

/// "NotFound" for 404; the number for a status without a name.
std::string HttpStatusName(int status);

}  // namespace kivo
