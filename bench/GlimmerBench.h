#pragma once

#include <filesystem>

namespace bench {

/// Walks, pushes, warms and turns the board of the robot puzzle. Prints what the frames cost that show something new.
void MeasureGlimmer(const std::filesystem::path& data);

}  // namespace bench
