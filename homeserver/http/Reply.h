#pragma once

#include <string>

#include "homeserver/Json.h"

namespace homeserver {

struct Reply {
    int status = 200;
    std::string body;
    std::string type = "application/json";

    static Reply Of(const Json& json);
    /// For a request whose answer is only that it was done.
    static Reply Done();
    /// The client looks for known words in `why`, so keep the wording of those.
    static Reply No(int status, const std::string& why);
};

}  // namespace homeserver
