#include "voicehost/conversation/TasksQueue.h"

#include <exception>

#include "engine/core/Log.h"

namespace voicehost {

void TasksQueue::EnqueueTask(std::string name, Job job) {
    jobs_.push_back({std::move(name), std::move(job)});
    if (!isProcessing_) runner_.StartRoutine(Process());
}

void TasksQueue::Clear() {
    jobs_.clear();
    isProcessing_ = false;
}

std::vector<std::string> TasksQueue::PeekTasks() const {
    std::vector<std::string> names;
    for (const NamedJob& waiting : jobs_) names.push_back(waiting.name);
    return names;
}

engine::Routine<> TasksQueue::Process() {
    isProcessing_ = true;
    while (!jobs_.empty()) {
        const Job job = std::move(jobs_.front().job);
        jobs_.pop_front();
        try {
            co_await job();
        } catch (const std::exception& error) {
            engine::LogError("Task failed: " + std::string(error.what()));
        }
    }
    isProcessing_ = false;
}

}  // namespace voicehost
