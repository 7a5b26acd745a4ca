#include "foundation/helpers/ClockText.h"

namespace foundation {
namespace {

std::string TwoDigits(int number) { return (number > 9 ? "" : "0") + std::to_string(number); }

}  // namespace

std::string ClockText(int seconds) { return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60); }

std::string LongClockText(int seconds) { return TwoDigits(seconds / 3600) + ":" + ClockText(seconds % 3600); }

}  // namespace foundation
