#include "backend/progress/Conditions.h"

#include <algorithm>

#include "backend/progress/StatsManager.h"

namespace backend {

bool Conditions::Mention(const std::string& stat) const {
    return std::ranges::find(list_, stat, &Condition::RequiredStatID) != list_.end();
}

bool Conditions::Hold(const StatsManager& stats) {
    return std::ranges::all_of(list_, [&](Condition& each) {
        each.completed = each.completed || stats.GetValueFor(each.RequiredStatID) >= each.RequiredValue;
        return each.completed;
    });
}

}  // namespace backend
