#include "hub/world/DynamicLayerSorter.h"

#include "engine/core/Transform.h"

namespace hub {

void DynamicLayerSorter::SetStaticLayerEnabled(bool isStatic, int layer) {
    isStatic_ = isStatic;
    staticLayer_ = layer + staticLayerOffset;
}

int DynamicLayerSorter::GetDynamicLayer() const {
    return bands_.At(GetTransform().Position().y + dynamicPositionalOffset);
}

void DynamicLayerSorter::UpdateSortingLayer() const {
    if (bands_.height > 0) OnSortingLayerChange.Raise(isStatic_ ? staticLayer_ : GetDynamicLayer());
}

}  // namespace hub
