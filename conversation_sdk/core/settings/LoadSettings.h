#pragma once

#include <memory>
#include <string_view>

#include "conversation_sdk/core/settings/KivoSDKSettings.h"

namespace engine {
class World;
}

namespace kivo {

/// Reads "KivoSDKSettings.json", which came with the app, and over it the file of that name among the user's: where the
/// service is, and what it knows the app by. Each names fields as KivoSDKSettings does, and may lack any.
std::shared_ptr<KivoSDKSettings> LoadSettings(engine::World& world);

/// What isn't there, or isn't what it should be, stays as it is.
void ReadSettings(std::string_view json, KivoSDKSettings& settings);

}  // namespace kivo
