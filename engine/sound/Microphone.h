#pragma once

namespace engine {

/// Whether a microphone is plugged in.
bool HasMicrophone();

}  // namespace engine
