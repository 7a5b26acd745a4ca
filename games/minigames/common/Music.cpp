#include "games/minigames/common/Music.h"

#include "engine/core/Object.h"
#include "foundation/log/Logger.h"
#include "foundation/sound/SoundCaller.h"

namespace minigames {

void PlayMusic(const foundation::Caller& audio, foundation::SoundCaller& music, const std::string& snapshot) {
    music.PlaySingleClip();
    foundation::Logger::Log(audio, music.GetObject().Name() + "  " + snapshot);
    music.SpecificSnapshot(snapshot);
}

}  // namespace minigames
