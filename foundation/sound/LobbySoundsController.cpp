#include "foundation/sound/LobbySoundsController.h"

#include "engine/core/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"

namespace foundation {

void LobbySoundsController::OnCreate() {
    PersistentManager::OnCreate();
    for (const auto* sounds : {&lobbySounds, &loginSounds, &coursesSounds})
        for (const auto& [source, id] : *sounds) audioByID_.emplace(id, source);
}

void LobbySoundsController::PlaySound(const std::string& id, bool randomStartTime) {
    const auto found = audioByID_.find(id);
    if (found == audioByID_.end() || found->second->IsPlaying()) return;
    engine::Speaker& source = *found->second;
    if (randomStartTime && source.Clip())
        source.SetPosition(GetWorld().random.Between(0, float(source.Clip()->Seconds())));
    source.Play();
}

void LobbySoundsController::StopSound(const std::string& id) {
    const auto found = audioByID_.find(id);
    if (found != audioByID_.end()) found->second->Stop();
}

}  // namespace foundation
