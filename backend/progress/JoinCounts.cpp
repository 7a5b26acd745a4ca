#include "backend/progress/JoinCounts.h"

#include <utility>

#include "backend/progress/StatIDs.h"

namespace backend {
namespace {

/// The date to which a count belongs. Most have none, and only grow.
std::string DateOf(const std::string& name) {
    if (name == StatIDs::DailyStreakCount || name == StatIDs::SequenceStreakCount) return StatIDs::LastCompletedDaily;
    return name == StatIDs::LastDailyRewardTime ? StatIDs::LastDailyRewardDate : "";
}

int CountIn(const Counts& counts, const std::string& name) {
    const int* count = counts.TryGetValue(name);
    return count ? *count : 0;
}

}  // namespace

Counts JoinCounts(const Counts& here, const Counts& onServer) {
    Counts joined = here;
    for (const auto& [name, count] : here) {
        const std::string date = DateOf(name);
        const std::pair known(CountIn(onServer, date), CountIn(onServer, name));
        if (known > std::pair(CountIn(here, date), count)) joined[name] = known.second;
    }
    return joined;
}

}  // namespace backend
