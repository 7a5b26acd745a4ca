#include "engine/sound/Microphone.h"

#include <SDL.h>

namespace engine {

bool HasMicrophone() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    const bool found = SDL_GetNumAudioDevices(1) != 0;  // below 0: there is one, though it can't be named
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return found;
}

}  // namespace engine
