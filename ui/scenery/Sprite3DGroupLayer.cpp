#include "ui/scenery/Sprite3DGroupLayer.h"

#include "engine/core/Object.h"

namespace ui {

engine::Collider& Sprite3DGroupLayer::GetCollider() const { return *GetObject().Get<engine::Collider>(); }

void Sprite3DGroupLayer::OnContactBegin(engine::Collider&, engine::Collider&) {
    if (OnOrderChangeRequest) OnOrderChangeRequest(orderingLayer, *this);
}

void Sprite3DGroupLayer::OnContactEnd(engine::Collider&, engine::Collider&) {
    if (OnExit) OnExit(*this);
}

}  // namespace ui
