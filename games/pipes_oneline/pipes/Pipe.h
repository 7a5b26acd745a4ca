#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace engine {
class Picture;
}

namespace Pipes {

/// A piece of pipe, or what looks out of a window at one end of the way.
class Pipe final : public engine::Component {
public:
    engine::Ref<engine::Picture> connectSprite;  // the same with water

    /// A quarter turn clockwise.
    void Turn();
    void SetFilled(bool isFilled, double delay);
    bool IsFilled() const { return isFilled_; }

private:
    int quarters_ = 0;
    bool isFilled_ = false;
    engine::Tween turn_, grow_, fill_;
};

/// `picture` is that of the dry piece; the one with water has the same name with "-full".
Pipe& AddPipe(engine::Object& parent, const std::string& picture, engine::Vec2 place, float width);

}  // namespace Pipes
