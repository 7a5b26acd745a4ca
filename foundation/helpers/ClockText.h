#pragma once

#include <string>

namespace foundation {

/// Minutes and seconds: 05:09, 100:00.
std::string ClockText(int seconds);
/// With the hours: 01:05:09.
std::string LongClockText(int seconds);

}  // namespace foundation
