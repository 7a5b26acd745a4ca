#pragma once

#include <cstdint>
#include <memory>

#include "engine/draw/Image.h"

struct _PangoFont;
struct _cairo_scaled_font;

namespace engine {

/// A picture of one glyph, with an empty border of one pixel.
struct GlyphImage {
    Image image;
    int left = 0, top = 0;  // pixels from the pen to the upper left corner, down counts as positive
};

/// A font at one size, which draws its glyphs, or only the widened shapes that lie behind them as an outline.
class RasterFont final {
public:
    /// `scale` is pixels for each unit in which the text was laid out; `outline` is in units, 0 for the glyphs.
    RasterFont(_PangoFont* font, float scale, float outline);
    ~RasterFont();
    RasterFont(const RasterFont&) = delete;
    RasterFont& operator=(const RasterFont&) = delete;

    /// Emoji have colours of their own; all other glyphs are white.
    bool HasColors() const { return colored_; }
    /// `shift` is the pen's distance from a whole pixel, from 0 to 1.
    GlyphImage Draw(std::uint32_t glyph, float shift) const;

private:
    _PangoFont* font_;
    _cairo_scaled_font* scaled_;
    float scale_, outline_;
    bool colored_;
};

}  // namespace engine
