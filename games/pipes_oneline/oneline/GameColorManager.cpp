#include "games/pipes_oneline/oneline/GameColorManager.h"

#include "engine/show/Graphic.h"

namespace OneLine {
using engine::Color;
namespace {

constexpr ColorMode kModes[]{{.ground = Color::Hex(0xa6dc70),
                              .grass = Color::Hex(0x74ec84),
                              .mown = Color::Hex(0xb8ec7c),
                              .light = Color::Hex(0xffffff),
                              .line = Color::Hex(0xfff0a6),
                              .lineSide = Color::Hex(0xf2b84a),
                              .lineShadow = Color::Hex(0x4f9a48)},
                             {.ground = Color::Hex(0xf7c99c),
                              .grass = Color::Hex(0xc9a4ff),
                              .mown = Color::Hex(0xf3dcff),
                              .light = Color::Hex(0xfff0e6),
                              .line = Color::Hex(0xfff6c4),
                              .lineSide = Color::Hex(0xf0a050),
                              .lineShadow = Color::Hex(0x9a78c8)},
                             {.ground = Color::Hex(0x38608f),
                              .grass = Color::Hex(0x3f9fc8),
                              .mown = Color::Hex(0x5c93b8),
                              .light = Color::Hex(0xa9b4f4),
                              .line = Color::Hex(0xfff3b0),
                              .lineSide = Color::Hex(0xffb45c),
                              .lineShadow = Color::Hex(0x22406f)}};

}  // namespace

const ColorMode& GameColorManager::Current() const { return kModes[colorModeID_]; }

void GameColorManager::ChangeColor() {
    colorModeID_ = (colorModeID_ + 1) % std::size(kModes);
    onColorChange.Raise();
}

void GameColorManager::Paint(engine::Graphic& graphic, Part part) {
    const auto paint = [this, &graphic, part] { graphic.SetColor(Current().*part); };
    paint();
    onColorChange.Add(graphic, paint);
}

}  // namespace OneLine
