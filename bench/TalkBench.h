#pragma once

#include <filesystem>

namespace bench {

/// How soon the lines of a reply are handed on, over both ways to the service, and what the longest spoken turn holds.
void MeasureTalk(const std::filesystem::path& data);

}  // namespace bench
