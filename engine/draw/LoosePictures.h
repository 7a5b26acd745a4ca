#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/MappedFile.h"
#include "engine/draw/PackedAtlas.h"
#include "engine/draw/ShelfPacker.h"
#include "engine/draw/Sprite.h"

namespace engine {

/// Single pictures of an atlas that isn't in memory as a whole. They share textures, each of which stays while one of
/// its sprites lives.
class LoosePictures final {
public:
    /// For a file that is broken, there are none.
    explicit LoosePictures(const std::filesystem::path& file);

    /// Nothing for a picture that isn't there, or so large that it is better loaded with all others.
    std::optional<Sprite> Get(const std::string& name);

private:
    struct Place {
        std::weak_ptr<const Texture> texture;
        AtlasFile::Picture picture;
    };
    /// With room for the picture, and where it is.
    std::pair<std::shared_ptr<Texture>, ShelfPacker::Place> FindRoom(const TextureImage& image);

    const MappedFile file_;
    std::optional<PackedAtlas> packed_;
    std::map<std::string, Place> places_;
    std::weak_ptr<Texture> page_;  // the newest
    std::optional<ShelfPacker> room_;
};

}  // namespace engine
