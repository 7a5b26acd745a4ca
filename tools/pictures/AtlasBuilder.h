#pragma once

#include <filesystem>
#include <vector>

#include "engine/draw/AtlasFile.h"

namespace tools {

class Palette;
struct PictureOrder;

/// Draws all pictures of a list, in several threads, and packs them into one page.
engine::AtlasFile BuildAtlas(const std::filesystem::path& list, const std::vector<PictureOrder>& orders,
                             const Palette& palette);

}  // namespace tools
