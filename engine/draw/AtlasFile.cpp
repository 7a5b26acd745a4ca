#include "engine/draw/AtlasFile.h"

#include <cstring>
#include <exception>

#include "engine/draw/PackedAtlas.h"

namespace engine {

std::vector<std::uint8_t> AtlasFile::Write() const { return PackedAtlas::Pack(*this); }

std::optional<AtlasFile> AtlasFile::Read(std::span<const std::uint8_t> file) try {
    const PackedAtlas packed(file);
    AtlasFile atlas;
    atlas.page = Image(packed.Width(), packed.Height());
    for (const auto& [name, entry] : packed.Entries()) {
        atlas.pictures[name] = entry.picture;
        const Image image = PackedAtlas::Unpack(entry);
        for (int y = 0; y < image.height; ++y)
            std::memcpy(atlas.page.At(entry.part.x, entry.part.y + y), image.At(0, y), std::size_t(image.width) * 4);
    }
    return atlas;
} catch (const std::exception&) {
    return {};
}

}  // namespace engine
