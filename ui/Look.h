#pragma once

#include "engine/draw/TextStyle.h"
#include "ui/Palette.h"

namespace ui {

/// The kit's scale of text sizes, in units.
namespace size {
inline constexpr float title = 84, heading = 60, body = 46, small = 38;
}

/// The smallest side of anything that is touched: a child's fingertip.
inline constexpr float kTouchSize = 144;

/// A colour with the one that can be read on it.
struct Tone {
    engine::Color face, ink;

    bool operator==(const Tone&) const = default;
};
namespace tone {
inline constexpr Tone main{color::grape, color::paper}, go{color::leaf, color::paper}, calm{color::sky, color::ink},
    sun{color::sun, color::ink}, stop{color::coral, color::paper}, plain{color::paper, color::ink};
}

}  // namespace ui
