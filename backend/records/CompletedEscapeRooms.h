#pragma once

#include <string>

namespace backend {

/// An adventure that a child has been through.
struct CompletedEscapeRooms {
    std::string escaperoom_id;
    int gems = 0;       // the stars earned, 0 to 3
    std::string state;  // "passed"
};

}  // namespace backend
