#include "bench/HallWalk.h"

#include "engine/app/App.h"
#include "engine/app/PlayScript.h"
#include "engine/app/ScreenReader.h"
#include "engine/motion/Moves.h"
#include "hub/player/PlayerMovement.h"
#include "hub/scenes/Scenery.h"
#include "hub/spaces/Space.h"
#include "hub/spaces/SpacesManager.h"

namespace bench {
namespace {

constexpr int kThings = 40;

/// All of them are seen from where the child stands, or nearly so. Like the hall's own, they lie atlas by atlas.
void AddMovingThings(const hub::SpacesManager& spaces) {
    constexpr const char* kPictures[]{"hall-doors/maths-beads", "hall-things/mouse-out"};
    constexpr int kInARow = kThings / 4;
    const float middle = spaces.player->PlayerPosition().x * hub::kPixels;
    for (int i = 0; i < kThings; ++i) {
        const float x = middle + 180 * (float(i % kInARow) - kInARow / 2.f), y = 150 + 160 * float(i / kInARow);
        engine::Object& thing =
            hub::AddPiece(*spaces.CurrentSpace(), {kPictures[i * 2 / kThings], x, y, 60, 72}, hub::kBehindAll);
        const engine::Vec2 place = thing.GetTransform().Position();
        const double seconds = 0.8 + 0.03 * i;
        engine::Move(thing, place + engine::Vec2{0.5f, 0.3f}, seconds).SetEase(engine::Ease::InOutCubic).Swing();
        engine::Turn(thing, 30, seconds).SetEase(engine::Ease::InOutCubic).Swing();
    }
}

}  // namespace

void WalkThroughHall(engine::App& app) {
    engine::PlayScript(BENCH_FOLDER "/hall.play").StartIn(app);
    while (!engine::ScreenReader(app.world).Sees("DoorMath")) app.Step();
    AddMovingThings(*app.world.Find<hub::SpacesManager>());
}

}  // namespace bench
