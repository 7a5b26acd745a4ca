#pragma once

#include <chrono>

#include "engine/core/Clock.h"

namespace accounts {

inline int ThisYear() {
    const auto today = std::chrono::floor<std::chrono::days>(engine::WallClock::Now());
    return int(std::chrono::year_month_day(today).year());
}

}  // namespace accounts
