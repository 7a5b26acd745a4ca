#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {
class World;
}

namespace minigames::Timeline {

/// A story in steps, in their right order.
struct Timeline_LevelData {
    std::string title, winText;                // keys of texts
    std::vector<std::string> timelineTexts;    // keys of texts
    std::vector<std::string> timelineSprites;  // a picture for each text

    /// "Games_Data/Timeline/Levels/frog" is that .json file of the content folder. Nothing, and an error in the log,
    /// for a level that is missing or broken.
    static std::optional<Timeline_LevelData> Load(engine::World& world, const std::string& name);
};

}  // namespace minigames::Timeline
