#include "games/pipes_oneline/oneline/GameBoardFrameSetup.h"

#include "engine/core/World.h"
#include "games/pipes_oneline/oneline/GameColorManager.h"
#include "ui/Picture.h"
#include "ui/Slab.h"

namespace OneLine {
using namespace engine;
namespace {

/// A picture whose ends keep their size.
Object& AddStretched(Object& parent, const std::string& picture, GameColorManager& colors) {
    Picture& part = ui::Picture(parent, picture);
    part.SetMode(Picture::Mode::Sliced);
    colors.Paint(part, &ColorMode::light);
    return part;
}

}  // namespace

void GameBoardFrameSetup::SetupBoardFrame(Vec2 board, float cell) {
    constexpr float kWood = 72, kOutside = 51.5f;  // from the lawn to the middle of the wood
    soil->GetTransform().SetSize(board + Vec2{0.8f, 0.8f} * cell);
    const Vec2 middle = board / 2 + Vec2{kOutside, kOutside};
    shadow->GetTransform().SetSize(middle * 2 + Vec2{kWood, kWood} / 2);
    for (const int i : {0, 1}) {
        const float side = i == 0 ? -1 : 1;
        posts[i]->GetTransform().SetSize({kWood, board.y + 135}).SetPosition({side * middle.x, 0});
        beams[i]->GetTransform().SetSize({board.x + 187, kWood}).SetPosition({0, side * middle.y});
        corners[i]->GetTransform().SetPosition(middle * side);
    }
}

GameBoardFrameSetup& AddFrame(Object& below, Object& above, GameColorManager& colors) {
    GameBoardFrameSetup& frame = above.Add("Frame").Add<GameBoardFrameSetup>();
    const Color wood = Color::Hex(0x8a5632);
    ui::Slab& shadow = ui::AddSlab(below.Add("Shadow"), ui::Flat(wood, 40, 0.4f));
    frame.shadow = shadow.GetObject();
    frame.soil = AddStretched(below, "lawn/soil", colors);
    for (auto& post : frame.posts) post = AddStretched(frame, "lawn/frame-post", colors);
    for (auto& beam : frame.beams) beam = AddStretched(frame, "lawn/frame-beam", colors);
    for (auto& corner : frame.corners) {
        Picture& bush = ui::Picture(frame, "lawn/corner", {.width = 190});
        colors.Paint(bush, &ColorMode::light);
        corner = bush.GetObject();
    }
    return frame;
}

}  // namespace OneLine
