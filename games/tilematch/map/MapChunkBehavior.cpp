#include "games/tilematch/map/MapChunkBehavior.h"

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"
#include "ui/movements/BreathAnimation.h"

namespace tilematch {
using namespace engine;
namespace {

constexpr Vec2 kLand{608, 760};
constexpr Vec2 kButtons[2][MapChunkBehavior::kLevels]{{{336, 684}, {438, 540}, {326, 395}, {169, 236}, {272, 76}},
                                                      {{272, 684}, {170, 540}, {282, 395}, {439, 236}, {336, 76}}};
constexpr Color kLater = Color::Hex(0x8f86b8);

MapChunkBehavior::MapLevel AddLevel(Object& land, Vec2 fromUpperLeft) {
    Object& button = land.Add("Level");
    button.GetTransform()
        .SetSize({112, 112})
        .SetPosition({fromUpperLeft.x - kLand.x / 2, kLand.y / 2 - fromUpperLeft.y});
    MapChunkBehavior::MapLevel level{.button = button};
    Object& here = ui::Picture(button, "map/here", {.name = "Here"});
    here.Add<ui::BreathAnimation>().parameters = {.breathInSize = 1.08f, .startOnEnable = true};
    level.here = here;
    ui::Picture(button, "map/level").touchable = true;
    level.innerCircle = ui::Picture(button, "map/level-inner", {.position = {0, 2}});
    level.levelNumber = ui::Text(button, {.name = "Number",
                                          .size = 40,
                                          .font = ui::FontType::Black,
                                          .color = ui::color::paper,
                                          .align = TextAlign::Center,
                                          .wrap = false});
    level.levelNumber->GetTransform().SetSize({112, 60}).SetPosition({0, 2});
    return level;
}

}  // namespace

float MapChunkBehavior::HeightOf(int level) {
    const int chunk = level / kLevels;
    return kBeginning + float(chunk) * kHeight + (kLand.y - kButtons[chunk % 2][level % kLevels].y) * kScale;
}

void MapChunkBehavior::Init(int chunkId, int maxReachedLevel) {
    if (chunkId_ == chunkId) return;
    chunkId_ = chunkId;
    GetTransform().SetPosition({0, kBeginning + float(chunkId) * kHeight});
    bottom->SetActive(chunkId == 0);
    for (int i = 0; i < kLevels; ++i) {
        const int level = chunkId * kLevels + i;
        const bool isNow = level == maxReachedLevel;
        MapLevel& look = levels[std::size_t(i)];
        look.button->SetName("Level" + std::to_string(level + 1));
        look.here->SetActive(isNow);
        look.innerCircle->SetColor(isNow ? ui::color::sun : level < maxReachedLevel ? ui::color::leaf : kLater);
        look.levelNumber->SetText(std::to_string(level + 1));
        look.levelNumber->SetColor(isNow ? ui::color::ink : ui::color::paper);
    }
}

MapChunkBehavior& AddMapChunk(Object& way, bool isOdd) {
    Object& land = ui::Picture(way, isOdd ? "map/land-2" : "map/land-1",
                               {.name = "Land", .anchor = {0.5f, 0}, .pivot = {0.5f, 0}});
    land.GetTransform().SetScale(MapChunkBehavior::kScale);
    for (const float side : {-1.f, 1.f})
        ui::Picture(land, "map/beside", {.position = {side * kLand.x / 2, 0}, .pivot = {0, 0.5f}})
            .GetTransform()
            .SetScale({side, 1});
    MapChunkBehavior& chunk = land.Add<MapChunkBehavior>();
    chunk.bottom = ui::Picture(land, "map/start",
                               {.name = "Start",
                                .position = {0, -MapChunkBehavior::kBeginning / MapChunkBehavior::kScale},
                                .anchor = {0.5f, 0},
                                .pivot = {0.5f, 0}})
                       .GetObject();
    for (int i = 0; i < MapChunkBehavior::kLevels; ++i) {
        chunk.levels[std::size_t(i)] = AddLevel(land, kButtons[isOdd][i]);
        Object& button = *chunk.levels[std::size_t(i)].button;
        button.Add<Button>().onClick.Bind(chunk, [&chunk, i] { chunk.Click(i); });
        button.Add<ui::AnimatedButton>();
    }
    return chunk;
}

}  // namespace tilematch
