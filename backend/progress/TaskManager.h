#pragma once

#include <string>
#include <vector>

#include "backend/progress/Task.h"
#include "engine/core/Signal.h"

namespace backend {

class StatsManager;
struct Stat;

/// Watches the chosen child's stats and completes each task once.
class TaskManager final {
public:
    static constexpr char kTypeName[] = "backend::TaskManager";

    explicit TaskManager(const StatsManager& stats) : stats_(stats) {}

    engine::Signal<const Task&> OnTaskComplete;

    /// Begins again. Open tasks whose conditions hold already are completed at once.
    void Initialize(std::vector<Task> tasks);
    void OnStatChange(const Stat& stat);

    std::vector<std::string> GetCompleteTasks() const;

private:
    void TryComplete(Task& task);

    const StatsManager& stats_;
    std::vector<Task> tasks_;
};

}  // namespace backend
