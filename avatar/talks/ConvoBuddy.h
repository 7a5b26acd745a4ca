#pragma once

#include <string>

#include "avatar/talks/Convo.h"
#include "engine/motion/Tween.h"

namespace engine {
class Picture;
}

namespace avatar {

/// One of the two who talk, at the side of the chat.
class ConvoBuddy final : public engine::Component {
public:
    engine::Ref<engine::Picture> image;
    bool isOnRight = false;

    void Say(const ConvoMessage& message, bool isFirst);
    /// Stands there until the talk has ended; words of this side change nothing.
    void SetObject(const engine::Template& thing);
    void Exit();
    /// As if nobody had ever been here.
    void ResetThis();

private:
    void OnCreate() override { ResetThis(); }
    void Swap(const ConvoMessage& message);
    engine::Vec2 Outside() const;

    engine::Ref<engine::Object> object_;
    engine::Tween movement_;
};

ConvoBuddy& AddConvoBuddy(engine::Object& parent, bool isOnRight);

}  // namespace avatar
