#pragma once

#include <filesystem>

namespace bench {

/// Lives a family's day twice, in a real window: from the start through the parents' pages into all that a child can
/// do. Prints a line for each place. `bareMegabytes` is what an empty screen takes.
void MeasureDay(const std::filesystem::path& data, double bareMegabytes);

}  // namespace bench
