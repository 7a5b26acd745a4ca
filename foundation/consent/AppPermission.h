#pragma once

namespace foundation {

/// What the app may do on this device.
struct AppPermission final {
    /// Every program of this system may listen, so there is nobody to ask but the parent: there is a microphone, and the
    /// parent hasn't said no to talks.
    static bool MicrophoneGranted();
};

}  // namespace foundation
