#include "hub/world/SpriteGroup.h"

#include "engine/core/Object.h"
#include "engine/show/Graphic.h"

namespace hub {
using namespace engine;

void SpriteGroup::SetOrderingLayer(int layer) {
    const int order = fixedOrderLayer.value_or(layer) + sortingOrderOffset;
    for (Graphic* graphic : GetObject().GetAllInChildren<Graphic>(true)) graphic->SetOrder(order);
}

Vec2 SpriteGroup::Bounds() const {
    Vec2 reach{10000, -10000};
    for (const Graphic* graphic : GetObject().GetAllInChildren<Graphic>()) {
        const Transform& place = graphic->GetTransform();
        reach.x = std::min(reach.x, (place.ToWorld() * place.Bounds().At({0, 0})).y);
        reach.y = std::max(reach.y, (place.ToWorld() * place.Bounds().At({1, 1})).y);
    }
    return reach;
}

}  // namespace hub
