#include "engine/layout/Line.h"

#include "engine/core/Object.h"

namespace engine {
namespace {

float Offset(Align align, float room) {
    switch (align) {
        case Align::Center:
            return room / 2;
        case Align::End:
            return room;
        case Align::Start:
        case Align::Stretch:
            break;
    }
    return 0;
}

}  // namespace

std::vector<Line::Slot> Line::Measure(float width) const {
    std::vector<Slot> slots;
    float left = width, growth = 0;
    for (Object* item : Items()) {
        slots.push_back({item, {}});
        growth += GrowthOf(*item);
        if (!upright_ && slots.size() > 1) left -= spacing;
    }
    // Those that grow sideways get what the others leave, so they are measured last.
    for (Slot& slot : slots) {
        if (!upright_ && GrowthOf(*slot.item) > 0) continue;
        slot.size = SizeOf(*slot.item, std::max(0.f, left));
        if (!upright_) left -= slot.size.x;
    }
    if (!upright_ && growth > 0)
        for (Slot& slot : slots)
            if (const float share = GrowthOf(*slot.item); share > 0)
                slot.size = SizeOf(*slot.item, std::max(0.f, left) * share / growth);
    return slots;
}

float Line::TotalLength(const std::vector<Slot>& slots) const {
    float total = slots.empty() ? 0 : spacing * float(slots.size() - 1);
    for (const Slot& slot : slots) total += Length(slot.size);
    return total;
}

Vec2 Line::PreferredSize(float width) const {
    const std::vector<Slot> slots = Measure(width - margins.Size().x);
    float breadth = 0;
    for (const Slot& slot : slots) breadth = std::max(breadth, Breadth(slot.size));
    return Sized(TotalLength(slots), breadth) + margins.Size();
}

void Line::ArrangeChildren(Vec2 room) {
    std::vector<Slot> slots = Measure(room.x);
    float spare = Length(room) - TotalLength(slots), growth = 0;
    for (const Slot& slot : slots) growth += GrowthOf(*slot.item);
    if (growth > 0) {
        for (Slot& slot : slots) {
            const float more = spare * GrowthOf(*slot.item) / growth;
            slot.size = Sized(std::max(0.f, Length(slot.size) + more), Breadth(slot.size));
        }
        spare = 0;
    }
    float at = Offset(along, spare);
    for (const Slot& slot : slots) {
        const float breadth = across == Align::Stretch ? Breadth(room) : Breadth(slot.size);
        const Vec2 corner = Sized(at, Offset(across, Breadth(room) - breadth));
        Place(*slot.item, corner + Vec2{margins.left, margins.top}, Sized(Length(slot.size), breadth));
        at += Length(slot.size) + spacing;
    }
}

}  // namespace engine
