#include "foundation/log/StopWatch.h"

#include <gtest/gtest.h>

#include "foundation/log/tests/LogLines.h"

namespace foundation {
namespace {

using namespace std::chrono_literals;

TEST(StopWatch, LogsStepsAndItsEndOnce) {
    LogLines lines;
    StopWatch::Clock::time_point now;
    {
        StopWatch watch("Load", [&] { return now; });
        now += 2min + 5s + 250ms;
        watch.Timestamp();
        watch.Timestamp("parse");
        now += 59min;
        watch.Restart();
        now += 1ms;
        watch.Stop();
        now += 1ms;
        EXPECT_EQ(watch.GetTimeString(), "00:00.001");
        watch.Restart();
    }
    const std::string head = "LOG: foundation::StopWatch | Load ";
    EXPECT_EQ(lines.Take(), (Lines{
                                head + "| Current operation time is 02:05.250 | Ticks: 125250000000 |",
                                head + ": parse | Current operation time is 02:05.250 | Ticks: 125250000000 |",
                                head + "| RESTARTING | Operation lasted 01:05.250 | Ticks: 3665250000000 |",
                                head + "| Operation lasted 00:00.001 | Ticks: 1000000 |",
                                head + "| RESTARTING |",
                                head + "| Operation lasted 00:00.000 | Ticks: 0 |",
                            }));
}

}  // namespace
}  // namespace foundation
