#include "analytics/events/PropertyBank.h"

#include "engine/data/Text.h"

namespace analytics {

const Value* PropertyBank::TryGetPropertyValue(const std::string& key) const {
    const auto found = properties_.find(key);
    return found == properties_.end() ? nullptr : &found->second;
}

bool PropertyBank::TrySetPropertyValue(const std::string& key, const Value& value) {
    Value& known = properties_.try_emplace(key, value).first->second;
    if (known.index() != value.index()) return false;
    known = value;
    return true;
}

bool PropertyBank::TryIncrementProperty(const std::string& key, int amount) {
    int* const number = std::get_if<int>(&properties_.try_emplace(key, 0).first->second);
    if (number) *number += amount;
    return number;
}

Dictionary PropertyBank::FetchToDictionary(const std::string& header, const std::vector<std::string>& keys) const {
    Dictionary dictionary;
    for (const std::string& key : keys)
        if (const Value* value = TryGetPropertyValue(key)) dictionary[engine::ReplaceAll(key, header, "")] = *value;
    return dictionary;
}

}  // namespace analytics
