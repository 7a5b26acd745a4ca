#pragma once

#include <filesystem>
#include <functional>

namespace bench {

/// Lives a family's day twice, in a real window: from the start through the parents' pages into all that a child can
/// do. Prints a line for each place. `bareMegabytes` tells what an empty window takes.
void MeasureDay(const std::filesystem::path& data, const std::function<double()>& bareMegabytes);
/// Goes on like this for an hour, faster than a person could, and prints after each day what memory is taken.
void MeasureHour(const std::filesystem::path& data, const std::function<double()>& bareMegabytes);

}  // namespace bench
