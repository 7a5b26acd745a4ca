#include "foundation/sound/SoundManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Speaker.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace foundation {
using engine::Speaker;
namespace {

/// Seconds from the set-up to the first beat, so that what begins with the music can be ready on time.
constexpr double kHeadStart = 0.05;

}  // namespace

SoundManager* SoundManager::For(const engine::Object& object) {
    SoundManager* found = nullptr;
    bool sameScene = false;
    for (SoundManager* clock : object.GetWorld().FindAll<SoundManager>()) {
        const bool here = clock->GetObject().GetScene().Name() == object.GetScene().Name();
        if (!here && sameScene) continue;
        found = clock;
        sameScene = here;
    }
    return found;
}

void SoundManager::OnCreate() {
    if (!mixer) mixer = GetWorld().System<engine::SoundBoard>().shared_from_this();
    if (musicHolder) musicHolder->SetActive(false);
    Extensions::Delay(*this, 0.5, [this] { Setup(); });
}

void SoundManager::Setup() {
    startTick_ = GetWorld().System<engine::SoundMixer>().DeviceTime() + kHeadStart;
    timeToNextTick_ = 60 / (bpm * signature.y / 4);
    if (!std::isfinite(timeToNextTick_) || timeToNextTick_ <= 0) {
        Logger::LogWarning(this, "NULL TICK TIME!");
        timeToNextTick_ = 0;
    }
    nextTick_ = startTick_ + timeToNextTick_;
    if (tickSound) GetObject().Get<Speaker>()->SetClip(tickSound->Clip());
    if (musicHolder) musicHolder->SetActive(true);
    isAfterSetup_ = true;
    OnSetup.Raise();
}

void SoundManager::OnUpdate() {
    if (timeToNextTick_ <= 0) return;
    const double now = DeviceTime();
    if (isScheduledNextSound_ && now >= nextTick_) {
        isScheduledNextSound_ = false;
        CountTick();
        OnTick.Raise();
    }
    const engine::FrameClock& clock = GetWorld().clock;
    const double ahead = std::max(0.2 * timeToNextTick_, 2 * clock.realDelta);
    if (isScheduledNextSound_ || clock.delta == 0 || now + ahead < nextTick_) return;
    while (nextTick_ <= now) CountTick();  // missed in a pause or a long frame; the music has gone on
    ScheduleOnTick();
}

void SoundManager::ScheduleOnTick() {
    GetObject().Get<Speaker>()->PlayAt(nextTick_);
    isScheduledNextSound_ = true;
    OnTickScheduled.Raise(nextTick_);
}

void SoundManager::CountTick() {
    nextTick_ += timeToNextTick_;
    if (++currentTick <= signature.y) return;
    currentTick = 1;
    ++measures;
}

double SoundManager::DeviceTime() {
    // The device takes sound in blocks; in between its time stands still.
    const double device = GetWorld().System<engine::SoundMixer>().DeviceTime();
    deviceTime_ = device != lastDeviceTime_ ? device : deviceTime_ + GetWorld().clock.realDelta;
    lastDeviceTime_ = device;
    return deviceTime_;
}

}  // namespace foundation
