#include "backend/progress/TaskManager.h"

#include "backend/progress/StatsManager.h"
#include "foundation/log/Logger.h"

namespace backend {

void TaskManager::Initialize(std::vector<Task> tasks) {
    tasks_ = std::move(tasks);
    for (Task& task : tasks_) TryComplete(task);
}

void TaskManager::OnStatChange(const Stat& stat) {
    for (Task& task : tasks_)
        if (task.Conditions.Mention(stat.ID)) TryComplete(task);
}

// What a listener does may change stats again: by then the task counts as complete.
void TaskManager::TryComplete(Task& task) {
    if (task.IsComplete || !task.Conditions.Hold(stats_)) return;
    task.IsComplete = true;
    foundation::Logger::Log(this, "Task \"" + task.ID + "\" was completed.");
    OnTaskComplete.Raise(task);
}

std::vector<std::string> TaskManager::GetCompleteTasks() const {
    std::vector<std::string> ids;
    for (const Task& task : tasks_)
        if (task.IsComplete) ids.push_back(task.ID);
    return ids;
}

}  // namespace backend
