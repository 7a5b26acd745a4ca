#pragma once

#include <string>
#include <vector>

namespace engine {
class World;
}
namespace shell {
class IGame;
}

namespace minigames {

/// How a small game and a lesson talk: the game asks here which level comes next, and says here how it went. Without a
/// lesson there is no level to play from here, and nobody is told anything.
class LessonHandOff final {
public:
    explicit LessonHandOff(shell::IGame& game) : game_(game) {}

    /// Looks for a lesson among the loaded scenes. When there is one, the game then counts as ready to be seen.
    void Register(engine::World& world);

    /// Whether an activity is left to play.
    bool HasNext() const { return !idsList_.empty(); }
    /// The name of the next activity's level; empty when there is none.
    std::string LevelName() const;

    void ReportStart() const;
    /// After a pass the next activity is the one to play. After a failure it is the same one again.
    void ReportEnd(bool passed);

private:
    shell::IGame& game_;
    std::vector<std::string> idsList_, levelsPaths_;  // those left to play
};

}  // namespace minigames
