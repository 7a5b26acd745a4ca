#pragma once

#include "engine/core/Component.h"
#include "engine/show/Label.h"

namespace minigames::Maze {

/// Shows how long the flight has taken, as "1:24".
class MazeTimer final : public engine::Component {
public:
    engine::Ref<engine::Label> digits;

    /// Until then it shows "0:00".
    void StartCount() { StartRoutine(Count()); }
    /// Goes to the place, and stays there with its time.
    void StopTimerMove(engine::Vec2 place);

private:
    engine::Routine<> Count();
};

MazeTimer& AddTimer(engine::Object& page);

}  // namespace minigames::Maze
