#pragma once

#include <string>

#include "engine/core/Component.h"

namespace engine {
class Button;
class Picture;
}  // namespace engine

namespace foundation {

/// A button that mutes the app and shows whether it is muted.
class MuteButtonHandler final : public engine::Component {
public:
    std::string muteSprite = "ui/speaker-off", unmuteSprite = "ui/speaker";
    engine::Ref<engine::Button> thisButton;
    engine::Ref<engine::Picture> image;

private:
    void OnStart() override;
    void SetMuteOrUnmute();
    void SetCorrectSprite();
};

}  // namespace foundation
