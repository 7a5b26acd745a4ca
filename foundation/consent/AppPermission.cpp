#include "foundation/consent/AppPermission.h"

#include "engine/sound/Microphone.h"

namespace foundation {

bool AppPermission::MicrophoneGranted() { return engine::HasMicrophone(); }

}  // namespace foundation
