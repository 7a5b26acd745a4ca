#include "analytics/events/TimeText.h"

#include <ctime>

namespace analytics {

std::string TimeText(engine::WallClock::Time time) {
    const std::time_t seconds = engine::WallClock::Time::clock::to_time_t(time);
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &parts)};
}

}  // namespace analytics
