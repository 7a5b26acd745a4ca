#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/draw/AtlasFile.h"

namespace tools {

/// One line of a .pictures file: which drawing goes into the atlas, under which name and how large.
struct PictureOrder {
    int line = 0;
    std::string name;
    std::filesystem::path drawing;  // an SVG file
    std::string part;               // only this element of the drawing, in its place; empty for all of it
    int width = 0;                  // of the whole drawing
    int height = 0;                 // 0: follows from the width
    std::vector<int>
        window;  // left, top, width and height, in the drawing's units, of what is taken; empty for all of it
    bool flipped = false;
    int rim = 0;  // of white paper around what is drawn; 0: none
    engine::AtlasFile::Border border;
};

/// Reads a .pictures file; its format is described in content/README.md. `icons` is the folder behind "@name".
std::vector<PictureOrder> ReadPictureList(const std::filesystem::path& file, const std::filesystem::path& icons);

}  // namespace tools
