#pragma once

#include <filesystem>

namespace bench {

/// Measures the app in a real window, as a person meets it: how busy it keeps the machine, how soon it answers, how
/// long its screens take to change. Opens the window on a display of its own.
void MeasureWindow(const std::filesystem::path& data);

}  // namespace bench
