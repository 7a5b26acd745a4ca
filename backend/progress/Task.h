#pragma once

#include <string>
#include <vector>

#include "backend/progress/Conditions.h"

namespace backend {

/// Once its conditions hold, the child gets its rewards.
struct Task {
    static constexpr char kTypeName[] = "backend::Task";

    std::string ID;
    std::string Type;  // "lessons", "stickers" ...: the server sorts them by it
    backend::Conditions Conditions;
    std::vector<std::string> Rewards;  // ids of items
    bool IsComplete = false;
};

}  // namespace backend
