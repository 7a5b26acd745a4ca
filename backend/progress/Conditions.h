#pragma once

#include <string>
#include <vector>

namespace backend {

class StatsManager;

/// A count that a stat must have reached.
struct Condition {
    std::string RequiredStatID;
    int RequiredValue = 1;
    bool completed = false;  // stays so, even when the stat goes down again
};

/// What a child must have done for something.
class Conditions final {
public:
    Conditions() = default;
    Conditions(std::vector<Condition> list) : list_(std::move(list)) {}

    bool Mention(const std::string& stat) const;
    /// Looks at them in turn, up to the first that doesn't hold.
    bool Hold(const StatsManager& stats);

private:
    std::vector<Condition> list_;
};

}  // namespace backend
