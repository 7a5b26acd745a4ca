#pragma once

#include <memory>

#include "engine/draw/AtlasFile.h"
#include "engine/draw/Texture.h"
#include "engine/math/Geometry.h"

namespace engine {

/// A picture to draw: a part of a texture, which it keeps alive. An empty one is drawn as plain white, so with a tint
/// it is a plain rectangle.
struct Sprite {
    std::shared_ptr<const Texture> texture;
    AtlasFile::Picture part;

    Sprite() = default;
    Sprite(std::shared_ptr<const Texture> whole) : texture(std::move(whole)) {
        part.width = texture->Width();
        part.height = texture->Height();
    }
    Sprite(std::shared_ptr<const Texture> atlas, const AtlasFile::Picture& picture)
        : texture(std::move(atlas)), part(picture) {}

    explicit operator bool() const { return texture != nullptr; }
    /// In units; a pixel of the picture is one.
    Vec2 Size() const { return {float(part.width), float(part.height)}; }
};

}  // namespace engine
