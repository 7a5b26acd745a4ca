#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"

namespace ui {

class Sprite3DGroupLayer;

/// Zones around a thing that a character can walk behind and in front of. The first zone that it enters decides in
/// which order it is drawn; the others wait until it has left.
class Sprite3DGroup final : public engine::Component {
public:
    std::function<void(Sprite3DGroup&)> OnOrderRequest;
    std::function<void()> OnStopRequest;

    /// Whether a character stands in one of the zones, and the order that it asks for.
    bool SetOrder() const { return bool(activated_); }
    int RequiredOrder() const { return requiredOrder_; }

private:
    void OnCreate() override;
    void SetOrderPriority(int order, Sprite3DGroupLayer& layer);
    void OnExit(Sprite3DGroupLayer& layer);

    std::vector<engine::Ref<Sprite3DGroupLayer>> layers_;
    engine::Ref<Sprite3DGroupLayer> activated_;
    int requiredOrder_ = 0;
};

}  // namespace ui
