#pragma once

#include <string>

#include "backend/progress/Conditions.h"
#include "engine/data/OrderedMap.h"

namespace backend {

/// The quest of a day: to win one of the daily games.
struct Daily {
    std::string TaskID;
    std::string DescriptionKey;  // of the text that asks for it
    std::string GameType;        // "TileMatch"
    /// All that is known of it, as the game reads it: the three above ("task_id", "text_key", "game_id"), "level" ...
    engine::OrderedMap<std::string, std::string> GameInfo;
    backend::Conditions Conditions;
    bool IsComplete = false;
};

}  // namespace backend
