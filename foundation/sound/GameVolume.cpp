#include "foundation/sound/GameVolume.h"

#include <cmath>

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"

namespace foundation {
namespace {

void SetLevel(engine::World& world, const char* name, float volume) {
    world.System<engine::SoundBoard>().SetLevel(name, 20 * std::log10(volume));
}

}  // namespace

void GameVolume::SetMusic(float volume) const { SetLevel(GetWorld(), "gameMusic", volume); }
void GameVolume::SetSounds(float volume) const { SetLevel(GetWorld(), "gameSounds", volume); }

void GameVolume::OnDestroy() {
    SetMusic(1);
    SetSounds(1);
}

}  // namespace foundation
