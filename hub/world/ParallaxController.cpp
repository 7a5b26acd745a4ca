#include "hub/world/ParallaxController.h"

#include <algorithm>

#include "engine/core/World.h"
#include "hub/world/CameraFollow.h"

namespace hub {

void ParallaxController::OnCreate() {
    camera->OnMove.Add(*this, [this](engine::Vec2 position) { OnUpdate.Raise(position.x); });
}

float ParallaxController::GetLayerStrength(const std::string& name) const {
    const auto layer = std::ranges::find(layerInfos, name, &LayerInfo::LayerName);
    return layer == layerInfos.end() ? 0 : layer->strength;
}

void ParallaxLayer::OnCreate() {
    start_ = GetTransform().Position().x;
    auto* controller = GetObject().GetInParents<ParallaxController>();
    if (!controller) return;
    strength_ = controller->GetLayerStrength(layerName);
    controller->OnUpdate.Add(*this, &ParallaxLayer::Follow);
}

void ParallaxLayer::Follow(float camera) {
    constexpr float kFar = 20;  // units
    const float away = start_ - camera;
    if (std::abs(away) <= kFar) GetTransform().SetPosition({start_ + strength_ * away, GetTransform().Position().y});
}

}  // namespace hub
