#include "engine/layout/Arranger.h"

#include "engine/core/World.h"

namespace engine {
namespace {

constexpr float kUnlimited = 1e6f;

}  // namespace

void Arranger::ArrangeAll(World& world) {
    for (Arranger* arranger : world.FindAll<Arranger>())
        if (arranger->Enabled()) arranger->Arrange();
}

Vec2 Arranger::PreferredSize(float width) const {
    const Vec2 own = GetTransform().Size();
    if (!fitWidth && !fitHeight) return own;
    const Vec2 content = ContentSize(width);
    return {fitWidth ? content.x : own.x, fitHeight ? content.y : own.y};
}

void Arranger::Arrange() {
    Transform& transform = GetTransform();
    transform.SetSize(PreferredSize(fitWidth ? kUnlimited : transform.Bounds().width));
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
