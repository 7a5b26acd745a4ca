#include "games/grid3d/matter/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/World.h"
#include "games/grid3d/matter/TemperaturePlayer.h"
#include "ui/Palette.h"
#include "ui/Picture.h"

namespace grid3d {
using namespace engine;
namespace {

constexpr int kAround = 6;  // and one in the middle
constexpr float kSize = 22;

}  // namespace

void Particles::OnCreate() {
    Random& random = GetWorld().random;
    for (int i = 0; i <= kAround; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / kAround;
        const Vec2 home = i == kAround ? Vec2{} : Vec2{std::cos(angle), std::sin(angle)};
        const float way = random.Between(0, 2 * std::numbers::pi_v<float>);
        particles_.push_back({ui::Picture(*this, "robot-board/particle", {.width = kSize}).GetObject(),
                              home,
                              {std::cos(way), std::sin(way)},
                              random.Between(0, 6)});
    }
}

void Particles::OnUpdate() {
    constexpr int kMin = TemperaturePlayer::kMinTemp, kMax = TemperaturePlayer::kMaxTemp;
    const float warmth = float(temperature_ - kMin) / (kMax - kMin);
    const float distance = Lerp(20.f, 42.f, warmth), swing = Lerp(0.f, 8.f, warmth);
    const float speed = Lerp(1.f, 22.f, warmth * warmth);
    const auto seconds = float(GetWorld().clock.delta);
    const Color color = Lerp(Color::Hex(0x3f9df0), Color::Hex(0xff7a4a), warmth);
    for (Particle& particle : particles_) {
        particle.phase += speed * seconds;
        particle.object->GetTransform().SetPosition(particle.home * distance +
                                                    particle.swing * (swing * std::sin(particle.phase)));
        particle.object->Get<Picture>()->SetColor(color);
    }
}

}  // namespace grid3d
