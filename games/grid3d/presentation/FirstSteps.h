#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"
#include "games/grid3d/level/Cell.h"

namespace engine {
struct Touch;
}

namespace grid3d {

class BoardView;
class GridMng;
class ObjInfo;

/// A hand that shows how a level with something new begins, when the child waits. Whoever does something else has an
/// idea of their own, and isn't disturbed any more.
class FirstSteps final : public engine::Component {
public:
    std::string level;  // its name, such as "Level_6"
    engine::Ref<BoardView> board;
    GridMng* grid = nullptr;  // lives as long as this

private:
    void OnStart() override;
    void OnUpdate() override;
    void OnPress(const engine::Touch& touch);
    bool HasOwnIdea() const;
    /// In units of the page.
    void ShowAt(engine::Vec2 place);
    void Hide();
    /// On the screen; nothing while that isn't seen.
    std::optional<engine::Vec2> Target() const;

    std::vector<std::string> steps_;  // those that are left
    engine::Ref<engine::Object> hand_;
    double waited_ = 0;  // seconds

    bool strays_ = false;              // the last touch was another than the one that was shown
    const ObjInfo* inHand_ = nullptr;  // before that touch
    std::optional<Cell> goal_;         // where the hand has sent the child last
};

}  // namespace grid3d
