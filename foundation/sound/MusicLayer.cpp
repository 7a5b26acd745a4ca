#include "foundation/sound/MusicLayer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/SoundManager.h"

namespace foundation {

void MusicLayer::OnEnable() {
    auto& speaker = *GetObject().Get<engine::Speaker>();
    const SoundManager* clock = SoundManager::For(GetObject());
    if (!clock || !speaker.Clip()) return;
    constexpr double soon = 0.05;  // seconds, in which all layers are told
    const double begin = std::max(clock->StartTick(), GetWorld().System<engine::SoundMixer>().DeviceTime() + soon);
    speaker.SetLoop(true);
    speaker.SetPosition(std::fmod(begin - clock->StartTick(), speaker.Clip()->Seconds()));
    speaker.PlayAt(begin);
}

}  // namespace foundation
