#pragma once

#include <string>

namespace backend {

/// What a login brings.
struct Parent {
    int id = 0;
    std::string username, email;
    std::string access, refresh;  // the tokens
};

}  // namespace backend
