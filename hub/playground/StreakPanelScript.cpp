#include "hub/playground/StreakPanelScript.h"

#include "accounts/profile/StreakSun.h"
#include "backend/progress/PlayerDataController.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "ui/LanguageText.h"

namespace hub {

void StreakPanelScript::Streaks::Show(const backend::DailyManager::StreakDay& day) const {
    textDay->SetText(day.DayKey);
    StreakImage->SetActive(day.IsKept);
    StreakNotch->SetActive(day.IsKept || day.IsPending);
}

void StreakPanelScript::OnCreate() {
    openButton->onClick.Add(*this, [this] { popupGO->ActiveSelf() ? HidePopup() : ShowPopup(); });
    popupButton->onClick.Add(*this, &StreakPanelScript::HidePopup);
    SetStreak();
    HidePopup();
}

void StreakPanelScript::ShowPopup() {
    if (popupGO->ActiveSelf()) return;
    SetStreak();
    popupGO->SetActive(true);
    if (autoHide) foundation::Extensions::Delay(*this, autoHideTime, [this] { HidePopup(); });
    OnShow.Raise();
}

void StreakPanelScript::HidePopup() {
    StopRoutines();
    popupGO->SetActive(false);
}

void StreakPanelScript::SetStreak() {
    const backend::DailyManager& daily = GetWorld().System<backend::PlayerDataController>().daily;
    numberText->SetText(std::to_string(daily.Streak()));
    for (const auto& sun : suns) accounts::ShowStreakSun(*sun, daily);
    const auto days = daily.GetStreakDays();
    for (std::size_t i = 0; i < std::min(streaksSlots.size(), days.size()); ++i) streaksSlots[i].Show(days[i]);
}

}  // namespace hub
