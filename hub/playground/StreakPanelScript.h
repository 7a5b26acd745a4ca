#pragma once

#include <vector>

#include "backend/progress/DailyManager.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Label;
class Picture;
}  // namespace engine
namespace ui {
class LanguageText;
}

namespace hub {

/// The bubble in the playground that shows how many days in a row the child has won a daily game.
class StreakPanelScript final : public engine::Component {
public:
    /// A day of the sequence.
    struct Streaks {
        engine::Ref<ui::LanguageText> textDay;
        engine::Ref<engine::Object> StreakImage;  // for a day that is kept
        engine::Ref<engine::Object> StreakNotch;  // also for today, while the daily game waits

        void Show(const backend::DailyManager::StreakDay& day) const;
    };

    engine::Ref<engine::Button> openButton, popupButton;
    engine::Ref<engine::Object> popupGO;
    engine::Ref<engine::Label> numberText;
    std::vector<engine::Ref<engine::Picture>> suns;  // on the button and in the bubble
    std::vector<Streaks> streaksSlots;
    bool autoHide = true;
    double autoHideTime = 5;
    engine::SceneSignal<> OnShow;

    void ShowPopup();
    void HidePopup();

private:
    void OnCreate() override;
    void SetStreak();
};

}  // namespace hub
