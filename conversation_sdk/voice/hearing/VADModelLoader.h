#pragma once

#include <string>

namespace kivo {

struct VADModelLoader final {
    /// The bytes of the voice-activity model that comes with the app. Throws KivoSDKException when it is missing.
    static std::string LoadModel();
};

}  // namespace kivo
