#pragma once

#include <optional>
#include <span>

namespace minigames::FallingObjects {

/// A finger on the screen.
struct Finger {
    int id;
    float x;
};

/// Lets a finger anywhere on the screen push the catcher by as much as it moves. Beyond a limit the catcher waits where
/// it is; as soon as the finger turns back, it follows again.
class CatcherDrag final {
public:
    enum class Notice { None, WentOutLeft, WentOutRight, CameBack };

    /// The catcher goes no further than these.
    float left = -1, right = 1;

    /// Where the catcher goes, now that these fingers are down. The first one that comes takes hold of it, and only
    /// that one moves it; when it has gone, the next one takes hold.
    float Move(std::span<const Finger> fingers, float catcher);
    /// All fingers have gone. False when there was none.
    bool Release();
    /// What the last move has changed.
    Notice LastNotice() const { return notice_; }

private:
    struct Grip {
        int id;                 // of the finger
        float finger, catcher;  // where both were when it took hold
    };

    float MoveBy(float finger, float catcher);
    bool IsBeyond(float finger) const { return outside_ > 0 ? finger >= lastFinger_ : finger <= lastFinger_; }

    std::optional<Grip> grip_;
    int outside_ = 0;       // 1 when the finger has left to the right, -1 to the left
    float lastFinger_ = 0;  // while outside
    Notice notice_ = Notice::None;
};

}  // namespace minigames::FallingObjects
