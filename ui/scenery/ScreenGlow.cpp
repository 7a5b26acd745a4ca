#include "ui/scenery/ScreenGlow.h"

#include <array>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/core/Object.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

namespace ui {
using namespace engine;
namespace {

constexpr int kArms = 48;  // from the middle to the edge, all around

/// A point on the edge of a square from -1 to 1, and one on the same arm where the corners are rounded.
struct Arm {
    Vec2 edge, rounded;
};
Arm ArmAt(int index) {
    const float angle = 2 * std::numbers::pi_v<float> * float(index) / kArms;
    const Vec2 way{std::cos(angle), std::sin(angle)};
    return {way / std::max(std::abs(way.x), std::abs(way.y)),
            way / std::pow(std::pow(way.x, 4.f) + std::pow(way.y, 4.f), 0.25f)};
}

}  // namespace

void ScreenGlow::Draw(Painter& painter, const Color& tint) const {
    // Rings from where the light begins to where it is full, and the edge itself.
    constexpr std::array kLight{0.f, 0.15f, 0.5f, 1.f, 1.f};
    constexpr std::array kWay{0.f, 0.33f, 0.67f, 1.f};
    constexpr int kRings = int(kLight.size());

    const Rect bounds = GetTransform().Bounds();
    std::vector<MeshCorner> corners;
    std::vector<std::uint16_t> triangles;
    for (int arm = 0; arm < kArms; ++arm) {
        const auto [edge, rounded] = ArmAt(arm);
        for (int ring = 0; ring < kRings; ++ring) {
            const std::size_t level = std::size_t(ring);
            const Vec2 point = ring + 1 < kRings ? rounded * (radius + feather * kWay[level]) : edge;
            const Vec2 inside{std::clamp(point.x, -1.f, 1.f), std::clamp(point.y, -1.f, 1.f)};
            corners.push_back(
                {bounds.At((inside + Vec2{1, 1}) / 2), {}, tint.WithAlpha(tint.a * intensity * kLight[level])});
            if (ring == 0) continue;
            const int here = arm * kRings + ring, next = (arm + 1) % kArms * kRings + ring;
            for (const int corner : {here - 1, here, next, here - 1, next, next - 1})
                triangles.push_back(std::uint16_t(corner));
        }
    }
    painter.DrawMesh({}, GetTransform().ToWorld(), corners, triangles);
}

}  // namespace ui
