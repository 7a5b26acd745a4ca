#pragma once

#include <string_view>

#include "engine/draw/Sprite.h"

namespace kivo {

struct ImageUtils final {
    /// A picture as the service sends it. Throws std::invalid_argument for a text that isn't one.
    static engine::Sprite Base64ToSpriteConverter(std::string_view base64);
};

}  // namespace kivo
