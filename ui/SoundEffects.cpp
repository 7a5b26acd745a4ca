#include "ui/SoundEffects.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Sounds.h"

namespace ui {

SoundEffects::SoundEffects(engine::World& world) : world_(world), source_(world.System<engine::SoundMixer>()) {
    source_.SetGroup(world.System<engine::SoundBoard>().Group("effects"));
}

void SoundEffects::Play(const std::string& sound, float volume) {
    source_.PlayOneShot(world_.System<engine::Sounds>().Get(sound), volume);
}

}  // namespace ui
