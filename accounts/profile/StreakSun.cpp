#include "accounts/profile/StreakSun.h"

#include <algorithm>
#include <string>

#include "backend/progress/DailyManager.h"
#include "engine/show/Picture.h"

namespace accounts {

void ShowStreakSun(engine::Picture& sun, const backend::DailyManager& daily) {
    const auto rays = std::ranges::count_if(daily.GetStreakDays(), &backend::DailyManager::StreakDay::IsKept);
    sun.SetSprite("children/streak-" + std::to_string(rays));
}

}  // namespace accounts
