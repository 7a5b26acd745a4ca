#pragma once

#include "engine/core/Component.h"

namespace engine {
class Button;
}

namespace ui {

/// Whether a finger could press it: no popup or cover lies in front.
bool IsInReach(const engine::Button& button);

/// A phone's own way back, which is Escape on a keyboard, taps the button that it stands beside:
/// CornerButton(page, Corner::TopStart, {.icon = "ui/back"}).GetObject().Add<BackKey>();
/// Of several in reach, that of a popup comes first: the home button stands over the games, and over what they ask.
class BackKey final : public engine::Component {
private:
    void OnCreate() override;
    engine::Routine<> Answer();
    bool CanAnswer() const;
};

}  // namespace ui
