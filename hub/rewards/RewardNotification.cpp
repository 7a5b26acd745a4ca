#include "hub/rewards/RewardNotification.h"

#include "engine/core/Object.h"
#include "hub/rewards/RewardElement.h"

namespace hub {
using namespace engine;

void RewardNotification::OnCreate() {
    element->OnLeave.Add(*this, &RewardNotification::Tell);
    element->OnSwipe.Add(*this, [this] { OnSwipe.Raise(); });
}

void RewardNotification::EnterSequence() { StartRoutine(LifeCycle()); }

void RewardNotification::Tell() {
    if (!std::exchange(isTold_, true)) OnTold.Raise();
}

void RewardNotification::ExitSequence() { element->ExitSequence(); }

Routine<> RewardNotification::LifeCycle() {
    co_await element->EnterSequence();
    co_await UniqueEnterAnimation();
    element->Enable();
    Tell();
    co_await RealSeconds(timeToLive);
    co_await Until([this] { return !element->IsHeld(); });
    ExitSequence();
}

}  // namespace hub
