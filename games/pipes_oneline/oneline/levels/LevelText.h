#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace OneLine {

/// A lawn and the one line over it. Cells count from 0, row by row from the upper left corner.
struct Level {
    int width = 0, height = 0;
    std::vector<int> path;  // a solution, from the start cell on; a cell that isn't in it can't be mown

    /// One step up, down, left or right apart.
    bool AreNeighbours(int a, int b) const;
    bool operator==(const Level&) const = default;
};

/// The level as it stands in its file: width, height and path, with commas between them. None when the text isn't a
/// lawn that this path covers.
std::optional<Level> ReadLevel(std::string_view text);
std::string WriteLevel(const Level& level);

}  // namespace OneLine
