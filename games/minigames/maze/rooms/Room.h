#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/show/Graphic.h"
#include "games/minigames/maze/MazeLevelData.h"

namespace minigames::Maze {

/// A place in a maze of rooms. Fog lies in it until somebody comes.
class Room final : public engine::Component {
public:
    static constexpr engine::Vec2 kSize{1120, 760};

    engine::Ref<engine::Graphic> fog;

    void FadeFog();
};

/// Asks a question, and has a door for each answer.
Room& AddRoom(engine::Object& maze, engine::Vec2 centre, const MazeQuestion& question, const AnswerPictures& pictures,
              bool isRightOnTheLeft, std::function<void(bool right)> onAnswer);
/// With a picture and no way on: a dead end, or home.
Room& AddRoom(engine::Object& maze, engine::Vec2 centre, const std::string& picture);

}  // namespace minigames::Maze
