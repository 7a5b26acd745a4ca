#include "engine/sound/Speaker.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Sounds.h"

namespace engine {

Speaker::Speaker() : SoundSource(World::Current().System<SoundMixer>()) {}

Speaker& Speaker::SetSound(const std::string& name, const std::string& group) {
    SetClip(GetWorld().System<Sounds>().Get(name));
    SetGroup(GetWorld().System<SoundBoard>().Group(group));
    return *this;
}

}  // namespace engine
