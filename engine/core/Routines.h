#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Living.h"
#include "engine/core/Routine.h"

namespace engine {

using RoutineId = std::uint64_t;

/// Runs all routines of a world. Each belongs to somebody and ends with them.
class Routines final {
public:
    explicit Routines(const FrameClock& clock);
    Routines(const Routines&) = delete;
    Routines& operator=(const Routines&) = delete;
    ~Routines();

    /// Runs up to the first wait before it returns.
    RoutineId Start(LifeId owner, Routine<> routine);
    /// A routine may stop itself: it then runs on to its next wait, and no further.
    void Stop(RoutineId id);
    void StopOf(LifeId owner);
    bool Running(RoutineId id) const;

    void Advance(Moment moment);

private:
    struct Task;

    void Resume(Task& task);
    static void End(Task& task);

    const FrameClock& clock_;
    std::vector<std::unique_ptr<Task>> tasks_;
    RoutineId lastId_ = 0;
    bool endingFrame_ = false;
    int depth_ = 0;  // how many Advance calls are under way; tasks are only removed outside of them
};

}  // namespace engine
