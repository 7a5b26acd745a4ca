#pragma once

#include <optional>

namespace minigames::FallingObjects {

/// Lets a finger anywhere on the screen push the catcher by as much as it moves. Beyond a limit the catcher waits where
/// it is; as soon as the finger turns back, it follows again.
class CatcherDrag final {
public:
    enum class Notice { None, WentOutLeft, WentOutRight, CameBack };

    /// The catcher goes no further than these.
    float left = -1, right = 1;

    /// Where the catcher goes, now that the finger is at this x. The first call only takes hold of it.
    float Move(float finger, float catcher);
    /// False when there was no finger.
    bool Release();
    /// What the last move has changed.
    Notice LastNotice() const { return notice_; }

private:
    struct Grip {
        float finger, catcher;  // where both were when the finger took hold
    };

    bool IsBeyond(float finger) const { return outside_ > 0 ? finger >= lastFinger_ : finger <= lastFinger_; }

    std::optional<Grip> grip_;
    int outside_ = 0;       // 1 when the finger has left to the right, -1 to the left
    float lastFinger_ = 0;  // while outside
    Notice notice_ = Notice::None;
};

}  // namespace minigames::FallingObjects
