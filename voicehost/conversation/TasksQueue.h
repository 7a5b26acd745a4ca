#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace voicehost {

/// Runs jobs one after the other. The first begins inside EnqueueTask and runs to its first wait.
class TasksQueue final {
public:
    using Job = std::function<engine::Routine<>()>;

    /// The jobs are routines of this component, which outlives the queue.
    explicit TasksQueue(engine::Component& runner) : runner_(runner) {}

    void EnqueueTask(std::string name, Job job);
    /// Forgets the jobs that wait. One that runs goes on, beside whatever comes next.
    void Clear();

    bool IsProcessing() const { return isProcessing_; }
    /// No job waits; the last one may still run.
    bool IsEmpty() const { return jobs_.empty(); }
    /// The names of those that wait.
    std::vector<std::string> PeekTasks() const;

private:
    struct NamedJob {
        std::string name;
        Job job;
    };

    engine::Routine<> Process();

    engine::Component& runner_;
    std::deque<NamedJob> jobs_;
    bool isProcessing_ = false;
};

}  // namespace voicehost
