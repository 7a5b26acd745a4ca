#pragma once

#include <string>

namespace homeserver {

/// Thrown to end a request with an error reply; whatever the request changed is undone.
struct Refusal {
    int status;
    std::string why;
};

}  // namespace homeserver
