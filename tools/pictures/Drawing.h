#pragma once

#include <string>

#include "engine/draw/Image.h"

namespace tools {

struct PictureOrder;

/// Draws SVG text in the size that the order asks for. Throws std::runtime_error for text that is no drawing.
engine::Image Draw(const std::string& svg, const PictureOrder& order);

}  // namespace tools
