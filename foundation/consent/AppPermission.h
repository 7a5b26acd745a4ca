#pragma once

namespace foundation {

/// What the app needs of the system, whatever the parent allows.
struct AppPermission final {
    /// Every program of this system may listen, so there is nobody to ask: only the microphone can be missing.
    static bool MicrophoneGranted();
};

}  // namespace foundation
