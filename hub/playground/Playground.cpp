#include "hub/playground/Playground.h"

#include "accounts/feedback/KidFeedbackBox.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "foundation/helpers/Extensions.h"
#include "hub/playground/PlayGroundDailyStatusScript.h"
#include "hub/playground/StreakPanelScript.h"
#include "hub/world/Door.h"

namespace hub {
using namespace engine;
using backend::Daily, backend::PlayerDataController;

void Playground::OnCreate() {
    Space::OnCreate();
    GetWorld().System<PlayerDataController>().daily.OnQuestComplete.Add(*this, [this](const Daily&) { UpdateDoors(); });
    // The two bubbles are never open together.
    playGroundDailyStatusScript->OnShow.Add(*this, [this] { streakPanelScript->HidePopup(); });
    streakPanelScript->OnShow.Add(*this, [this] { playGroundDailyStatusScript->HideMessage(); });
    playGroundDailyStatusScript->OnPlay.Add(*this, &Playground::OpenToday);
}

void Playground::OpenToday() {
    for (const auto& task : dailyLockedTasks)
        if (task->CurrentState() == DoorState::DailyActive) return task->door->ForceDoorClick();
}

void Playground::SetPlayer(PlayerMovement& player, const Child& child, const std::optional<Place>& last) {
    Space::SetPlayer(player, child, last);
    child_ = child ? child->uuid : "";
    if (child) kidFeedbackBox->SetUpBox(*child);
    StartRoutine(GetWorld().System<PlayerDataController>().FollowDays([this] { BeginDay(); }));
}

void Playground::BeginDay() {
    std::vector<std::string> games;
    for (const auto& task : dailyLockedTasks) games.push_back(task->GameType);
    DoorDays(GetWorld().System<Preferences>(), child_)
        .CheckForNewDay(GetWorld().System<PlayerDataController>().daily.Today(), games);
    UpdateDoors();
}

void Playground::UpdateDoors() {
    const auto& daily = GetWorld().System<PlayerDataController>().daily.CurrentDaily();
    const DoorDays days(GetWorld().System<Preferences>(), child_);
    for (const auto& task : dailyLockedTasks)
        task->SetState(GetWorld().HasRecipe(task->door->Code) ? days.StateOf(task->GameType, daily)
                                                              : DoorState::Locked);
    playGroundDailyStatusScript->SetDailyInfo(daily);
}

shell::DoorInfo Playground::InfoFor(const Door& door) {
    const auto* task = door.GetObject().Get<DailyLockedTask>();
    const backend::DailyManager& days = GetWorld().System<PlayerDataController>().daily;
    if (!task) return {{{"date", foundation::Extensions::ToDatabaseFormat(days.Today(), true)}}};
    const auto& daily = days.CurrentDaily();
    shell::DoorInfo info = daily ? daily->GameInfo : shell::DoorInfo();
    const DoorDays doors(GetWorld().System<Preferences>(), child_);
    info["level"] = std::to_string(doors.LevelOf(task->GameType));
    return info;
}

}  // namespace hub
