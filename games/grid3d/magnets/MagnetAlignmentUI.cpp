#include "games/grid3d/magnets/MagnetAlignmentUI.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Picture.h"

namespace grid3d {
using namespace engine;
namespace {

constexpr int kColumns = 2;
constexpr float kDistance = 54;
constexpr int kAligned[]{0, 1, 2, 4};  // of all arrows, by strength
constexpr float kAlignAngle = 90;      // up
constexpr double kRotateDuration = 0.4;

}  // namespace

void MagnetAlignmentUI::OnCreate() {
    auto& random = GetWorld().random;
    for (int i = 0; i < kColumns * kColumns; ++i) {
        const Vec2 place{(float(i % kColumns) - 0.5f) * kDistance, (float(i / kColumns) - 0.5f) * kDistance};
        Object& arrow = ui::Picture(*this, "robot-board/needle", {.position = place, .width = 52}).GetObject();
        arrow.GetTransform().SetRotation(kAlignAngle + random.Between(75, 235));
        arrows_.insert(arrows_.begin() + random.Whole(0, i + 1), arrow);
    }
}

void MagnetAlignmentUI::Align(int strength) {
    const int aligned = kAligned[strength];
    for (int i = aligned_; i < aligned; ++i) Turn(*arrows_[i], kAlignAngle, kRotateDuration);
    for (int i = aligned; i < aligned_; ++i)
        Turn(*arrows_[i], kAlignAngle + GetWorld().random.Between(75, 235), kRotateDuration);
    aligned_ = aligned;
}

}  // namespace grid3d
