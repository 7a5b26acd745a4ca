#include "ui/scenery/GroupTint.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/show/Graphic.h"

namespace ui {
using namespace engine;

void GroupTint::OnCreate() {
    for (Graphic* graphic : GetObject().GetAllInChildren<Graphic>(true))
        originalColors_.push_back({*graphic, graphic->GetColor()});
}

void GroupTint::SetTint(float t) {
    const Color tint = Lerp(backColor, frontColor, std::clamp(t, 0.f, 1.f));
    for (const auto& [graphic, original] : originalColors_)
        if (graphic) graphic->SetColor(Lerp(original, tint, std::clamp(tintOpacity, 0.f, 1.f)));
}

}  // namespace ui
