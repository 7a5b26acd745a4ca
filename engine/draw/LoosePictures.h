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

/// Textures for small pictures, each of which stays while one of its sprites lives.
class LoosePages final {
public:
    struct Room {
        std::shared_ptr<Texture> texture;
        int x = 0, y = 0;
    };
    Room Find(int width, int height);

private:
    std::weak_ptr<Texture> page_;  // the newest
    std::optional<ShelfPacker> packer_;
};

/// Single pictures of an atlas that isn't in memory as a whole.
class LoosePictures final {
public:
    /// A broken file has none.
    LoosePictures(const std::filesystem::path& file, LoosePages& pages);

    /// Nothing for a picture that isn't there, or so large that it is better loaded with all others.
    std::optional<Sprite> Get(const std::string& name);

private:
    struct Place {
        std::weak_ptr<const Texture> texture;
        AtlasFile::Picture picture;
    };

    const MappedFile file_;
    std::optional<PackedAtlas> packed_;
    std::map<std::string, Place> places_;
    LoosePages& pages_;
};

}  // namespace engine
