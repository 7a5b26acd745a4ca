#include "backend/progress/StatsManager.h"

#include "foundation/log/Logger.h"

namespace backend {

using foundation::Logger;

void StatsManager::Set(const std::string& name, int value) {
    const Stat* former = statsByName_.TryGetValue(name);
    Store({name, value, former && former->IsFlag});
}

int StatsManager::Increment(const std::string& name) {
    const int value = GetValueFor(name) + 1;
    Set(name, value);
    return value;
}

void StatsManager::RaiseFlag(const std::string& name) {
    if (!IsFlagRaised(name)) Store({name, 1, true});
}

int StatsManager::GetValueFor(const std::string& name) const {
    const Stat* stat = statsByName_.TryGetValue(name);
    return stat ? stat->Value : 0;
}

bool StatsManager::IsFlagRaised(const std::string& name) const {
    const Stat* stat = statsByName_.TryGetValue(name);
    return stat && stat->IsFlag && stat->Value > 0;
}

void StatsManager::Store(const Stat& stat) {
    Logger::Log(&stat, stat.IsFlag ? "FLAG STAT RAISED: " + stat.ID
                                   : "STAT VALUE SET: " + stat.ID + " - changed from " +
                                         std::to_string(GetValueFor(stat.ID)) + " to " + std::to_string(stat.Value));
    statsByName_[stat.ID] = stat;
    OnStatChange.Raise(stat);
}

void StatsManager::SetValuesFromProfile(const SavedStats& saved) {
    statsByName_.Clear();
    for (const std::string& flag : saved.flags) statsByName_[flag] = {flag, 1, true};
    for (const auto& [name, value] : saved.values) statsByName_[name] = {name, value, statsByName_.ContainsKey(name)};
}

SavedStats StatsManager::ToSavedStats() const {
    SavedStats saved;
    for (const auto& [name, stat] : statsByName_) {
        if (!stat.IsFlag)
            saved.values[name] = stat.Value;
        else if (stat.Value > 0)
            saved.flags.push_back(name);
    }
    return saved;
}

}  // namespace backend
