#include "hub/things/Surprise.h"

#include "engine/core/World.h"
#include "ui/SoundEffects.h"

namespace hub {

void Surprise::Answer() {
    if (!movement_.Over()) return;
    movement_ = gesture(*part);
    GetWorld().System<ui::SoundEffects>().Play(sound);
}

}  // namespace hub
