#pragma once

#include <optional>

#include "backend/progress/Daily.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
class Picture;
}  // namespace engine

namespace hub {

/// The button that tells which puzzle is today's: a bubble shows its picture for some seconds, and whether it is
/// solved. A tap on the picture leads to the puzzle.
class PlayGroundDailyStatusScript final : public engine::Component {
public:
    engine::Ref<engine::Button> dailyInfoButton, messageButton;
    engine::Ref<engine::Object> activeDaily, completedDaily;  // on the button
    engine::Ref<engine::Object> messageGO, completedSign;     // the bubble, and the tick in it
    engine::Ref<engine::Picture> dailyImage;
    bool autoHide = true;
    double autoHideTime = 5;

    engine::Signal<> OnShow;
    /// The child wants to play it now.
    engine::Signal<> OnPlay;

    void SetDailyInfo(const std::optional<backend::Daily>& daily);
    void ShowMessage();
    void HideMessage();

private:
    void OnCreate() override;
};

}  // namespace hub
