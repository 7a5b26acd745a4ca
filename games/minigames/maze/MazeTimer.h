#pragma once

#include "engine/core/Component.h"
#include "engine/show/Label.h"

namespace minigames::Maze {

/// Shows how long the flight has taken, as "1:24".
class MazeTimer final : public engine::Component {
public:
    engine::Ref<engine::Label> digits;

    /// Goes to the place, and stays there with its time.
    void StopTimerMove(engine::Vec2 place);

private:
    void OnStart() override;
    engine::Routine<> Count();
};

MazeTimer& AddTimer(engine::Object& page);

}  // namespace minigames::Maze
