#include "hub/world/SpaceSoundObject.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/sound/Speaker.h"

namespace hub {

void SpaceSoundObject::PlayAt(double deviceTime) {
    OnUpdate();
    if (!source->IsPlaying()) source->PlayAt(deviceTime);
}

void SpaceSoundObject::Stop() { source->Stop(); }

void SpaceSoundObject::OnUpdate() {
    if (reach <= 0 || !player) return;
    const float away = std::abs(player->GetTransform().WorldPosition().x - GetTransform().WorldPosition().x);
    source->SetVolume(std::max(0.f, 1 - away / reach));
}

}  // namespace hub
