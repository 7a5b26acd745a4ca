#include "ui/scenery/Sprite3DGroup.h"

#include "engine/core/Object.h"
#include "ui/scenery/Sprite3DGroupLayer.h"

namespace ui {

void Sprite3DGroup::OnCreate() {
    for (Sprite3DGroupLayer* layer : GetObject().GetAllInChildren<Sprite3DGroupLayer>()) {
        layer->OnOrderChangeRequest = std::bind_front(&Sprite3DGroup::SetOrderPriority, this);
        layer->OnExit = std::bind_front(&Sprite3DGroup::OnExit, this);
        layers_.push_back(*layer);
    }
}

void Sprite3DGroup::SetOrderPriority(int order, Sprite3DGroupLayer& layer) {
    if (activated_ && activated_ != &layer) return;
    activated_ = layer;
    requiredOrder_ = order;
    for (const auto& other : layers_)
        if (other && other != &layer) other->SetActive(false);
    if (OnOrderRequest) OnOrderRequest(*this);
}

void Sprite3DGroup::OnExit(Sprite3DGroupLayer& layer) {
    if (activated_ != &layer) return;
    activated_ = nullptr;
    if (OnStopRequest) OnStopRequest();
    for (const auto& each : layers_)
        if (each) each->SetActive(true);
}

}  // namespace ui
