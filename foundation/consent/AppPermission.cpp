#include "foundation/consent/AppPermission.h"

#include "engine/core/World.h"
#include "engine/sound/Microphone.h"
#include "foundation/consent/UserConsent.h"

namespace foundation {

bool AppPermission::MicrophoneGranted() {
    constexpr auto& talks = UserConsent::UseVoiceRecording;
    const bool isRefused = talks.Asked() && !talks.Granted();
    return !isRefused && !engine::World::Current().System<engine::Microphones>().Names().empty();
}

}  // namespace foundation
