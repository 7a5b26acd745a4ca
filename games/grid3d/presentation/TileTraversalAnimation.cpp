#include "games/grid3d/presentation/TileTraversalAnimation.h"

#include <algorithm>
#include <cmath>

namespace grid3d {
namespace {

constexpr float kDepth = .5f, kSinkTime = .25f, kPressTime = .5f;

}  // namespace

void TileTraversalAnimation::Update(float seconds, std::optional<Cell> under) {
    if (under) sunk_.try_emplace(*under, 0.f);
    for (auto& [cell, sunk] : sunk_)
        sunk = std::clamp(sunk + (cell == under ? 1.f : -1.f) * seconds / kSinkTime, 0.f, 1.f);
    std::erase_if(sunk_, [](const auto& entry) { return entry.second == 0; });
    if (pressed_ && (pressed_->seconds += seconds) > kPressTime) pressed_.reset();
}

float TileTraversalAnimation::Lit(Cell cell) const {
    const auto found = sunk_.find(cell);
    return found == sunk_.end() ? 0 : found->second;
}

float TileTraversalAnimation::Depth(Cell cell) const {
    const float sunk = kDepth * Lit(cell);
    if (!pressed_ || pressed_->cell != cell) return sunk;
    const float t = pressed_->seconds / kPressTime;
    return sunk + kDepth * (1 - t) * std::abs(std::sin(t * 9.42f));
}

}  // namespace grid3d
