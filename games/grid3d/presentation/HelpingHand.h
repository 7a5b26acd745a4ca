#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"
#include "games/grid3d/flow/Solution.h"

namespace engine {
struct Touch;
}

namespace grid3d {

class BoardView;
class GridMng;
class ObjInfo;

/// A hand that shows what to touch next. It soon shows how a level with something new begins. For everything else it
/// waits until nothing has come of the child's touches for long, and then it helps with one act of the solution.
class HelpingHand final : public engine::Component {
public:
    engine::Ref<BoardView> board;
    GridMng* grid = nullptr;  // lives as long as this
    std::optional<Solution> solution;

private:
    void OnStart() override;
    void OnUpdate() override;
    void OnPress(const engine::Touch& touch);
    bool HasOwnIdea() const;
    void LeaveAlone();
    /// Finds the next touch, and whether the child is to be helped with it.
    void Look();
    /// Where on the screen the next touch is; nowhere while the child only has to wait.
    std::optional<engine::Vec2> Target() const;
    /// Where on the screen the knob belongs; nowhere when it is there.
    std::optional<engine::Vec2> KnobGoal() const;
    void ShowAt(engine::Vec2 screenPoint);
    void Hide();

    engine::Ref<engine::Object> hand_;
    Solution::Touch next_;
    std::optional<int> helpedWith_;  // the last act that was shown after a long silence
    bool isAlone_ = false;           // the child goes on without help, until the next long silence

    // In seconds, while nothing moves.
    double pause_ = 5;    // until the hand may come
    double toLook_ = 0;   // until the next look
    double silence_ = 0;  // since something has come of a touch

    bool strays_ = false;              // the last touch wasn't the one that was shown
    const ObjInfo* inHand_ = nullptr;  // before that touch
};

}  // namespace grid3d
