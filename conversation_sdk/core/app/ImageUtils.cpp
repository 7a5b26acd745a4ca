#include "conversation_sdk/core/app/ImageUtils.h"

#include <stdexcept>

#include "engine/data/Base64.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"

namespace kivo {

engine::Sprite ImageUtils::Base64ToSpriteConverter(std::string_view base64) {
    const auto bytes = engine::DecodeBase64(base64);
    if (!bytes) throw std::invalid_argument("This isn't base64.");
    const auto image = engine::DecodeImage({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    if (!image) throw std::invalid_argument("This is no picture.");
    return std::make_shared<const engine::Texture>(*image);
}

}  // namespace kivo
