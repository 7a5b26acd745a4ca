#pragma once

#include <string>

namespace homeserver {

struct Reply;
struct Visit;

enum class Caller { Anybody, Parent };

struct Route {
    const char* method;
    const char* path;
    Caller caller;
    Reply (*answer)(Visit&);
};

/// Each address without a request of its own is that of a file. None when a client sends something there.
const Route* FindRoute(const std::string& method, const std::string& path);

}  // namespace homeserver
