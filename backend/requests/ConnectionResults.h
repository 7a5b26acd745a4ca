#pragma once

#include <optional>

#include "backend/requests/Operation.h"

namespace engine {
struct WebResult;
}

namespace backend {

/// Why an exchange failed, or none. The server says some things only in the words of its reply, and says them in
/// successful replies, too.
std::optional<RequestFailure> TestConnectionResults(const engine::WebResult& result);

}  // namespace backend
