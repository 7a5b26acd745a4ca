#include "games/blocknumber/view/EnableBySkinName.h"

#include "engine/core/World.h"
#include "engine/motion/Particles.h"
#include "games/blocknumber/game/LevelFlowManager.h"

namespace blocknumber {
using namespace engine;
namespace {

void AddDrift(Object& air, const char* skin, const char* picture, float edge, const SwarmStyle& style) {
    constexpr Vec2 kWidest{2400, 0};
    Object& drift = air.Add(skin);
    drift.GetTransform().SetAnchor({0.5f, edge}).SetSize(kWidest);
    drift.Add<Particles>([&](Particles& particles) {
        particles.SetSprite(picture);
        particles.style = style;
    });
    drift.SetActive(false);
}

}  // namespace

void EnableBySkinName::OnCreate() {
    flow->OnLevelWasCreated.Add(*this, [this](LevelPlay&) {
        for (const auto& world : GetObject().Children())
            world->SetActive(world->Name() == flow->CurrentLevel().mapSkin);
    });
}

EnableBySkinName& AddAir(Object& parent, LevelFlowManager& flow) {
    Object& object = parent.Add("Air");
    object.GetTransform().Stretch();
    EnableBySkinName& air = object.Add<EnableBySkinName>();
    air.flow = flow;
    AddDrift(object, "Forest", "forest/leaf", 1,
             {.rate = 0.6f,
              .life = {9, 13},
              .direction = 260,
              .spread = 50,
              .speed = {70, 110},
              .angle = {0, 360},
              .spin = {-50, 50},
              .size = {26, 44},
              .color = Color::Hex(0xd9f58a),
              .colorAtEnd = Color::Hex(0xa8dc6c, 0)});
    AddDrift(object, "Cave", "ui/glow", 0,
             {.rate = 0.8f,
              .life = {8, 12},
              .direction = 90,
              .spread = 40,
              .speed = {50, 90},
              .size = {24, 52},
              .color = Color::Hex(0xa9fbe6),
              .colorAtEnd = Color::Hex(0xff9fd6, 0)});
    return air;
}

}  // namespace blocknumber
