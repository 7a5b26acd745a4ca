#include "foundation/helpers/ClockText.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(ClockText, HasTwoDigitsForEachPart) {
    for (const auto& [seconds, text] : {std::pair{59, "00:59"}, {599, "09:59"}, {600, "10:00"}, {6000, "100:00"}})
        EXPECT_EQ(ClockText(seconds), text);
    EXPECT_EQ(LongClockText(3600 + 5 * 60 + 9), "01:05:09");
}

}  // namespace
}  // namespace foundation
