#include "foundation/consent/AppPermission.h"

#include "engine/core/World.h"
#include "engine/sound/Microphone.h"

namespace foundation {

bool AppPermission::MicrophoneGranted() {
    return !engine::World::Current().System<engine::Microphones>().Names().empty();
}

}  // namespace foundation
