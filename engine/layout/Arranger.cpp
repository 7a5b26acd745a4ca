#include "engine/layout/Arranger.h"

#include "engine/core/World.h"

namespace engine {

void Arranger::ArrangeAll(World& world) {
    for (Arranger* arranger : world.FindAll<Arranger>())
        if (arranger->Enabled()) arranger->Arrange();
}

void Arranger::Arrange() {
    Transform& transform = GetTransform();
    if (fitWidth || fitHeight) {
        const Vec2 preferred = PreferredSize(fitWidth ? 1e6f : transform.Bounds().width);
        transform.SetSize({fitWidth ? preferred.x : transform.Size().x, fitHeight ? preferred.y : transform.Size().y});
    }
    ArrangeChildren(transform.Bounds().Size() - margins.Size());
}

std::vector<Object*> Arranger::Items() const {
    std::vector<Object*> items;
    for (const auto& child : GetObject().Children()) {
        const LayoutItem* item = child->Get<LayoutItem>();
        if (child->ActiveSelf() && child->Alive() && !(item && item->ignored)) items.push_back(child.get());
    }
    return items;
}

Vec2 Arranger::SizeOf(const Object& item, float width) {
    const Measured* measured = item.Get<Measured>();
    return measured ? measured->PreferredSize(width) : item.GetTransform().Size();
}

float Arranger::GrowthOf(const Object& item) {
    const LayoutItem* layout = item.Get<LayoutItem>();
    return layout ? layout->grow : 0;
}

void Arranger::Place(Object& item, Vec2 corner, Vec2 size) const {
    Transform& transform = item.GetTransform();
    const Vec2 pivot = transform.Pivot();
    transform.SetAnchor({0, 1}).SetSize(size);
    transform.SetPosition({corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)});
}

}  // namespace engine
