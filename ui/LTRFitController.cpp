#include "ui/LTRFitController.h"

#include <algorithm>

#include "engine/core/World.h"
#include "ui/Language.h"

namespace ui {
using namespace engine;
namespace {

void Show(const LTRFitController::Objects& objects, bool shown) {
    for (const auto& object : objects)
        if (object) object->SetActive(shown);
}

void Flip(Object& object) { object.GetTransform().SetScale(object.GetTransform().Scale() * Vec2{-1, 1}); }

}  // namespace

void LTRFitController::OnStart() {
    GetWorld().System<Language>().onChange.Add(*this, &LTRFitController::Fit);
    Show(rtlObjects, false);
    Show(ltrObjects, true);
    Fit();
}

void LTRFitController::Fit() {
    const bool rightToLeft = GetWorld().System<Language>().RightToLeft();
    if (rightToLeft == rightToLeft_) return;
    rightToLeft_ = rightToLeft;
    rightToLeft ? SetRTL() : SetLTR();
    Show(rtlObjects, rightToLeft);
    Show(ltrObjects, !rightToLeft);
}

void LTRFitController::Remember(const Objects& objects) {
    for (const auto& object : objects) {
        if (!object) continue;
        const Transform& at = object->GetTransform();
        before_.push_back({object, at.Position(), at.Scale(), at.Pivot(), at.AnchorMin(), at.AnchorMax(), at.Rotation(),
                           object->SiblingIndex()});
    }
}

void LTRFitController::SetRTL() {
    for (const Objects* list : {&mirrorObjects, &flipObjects, &unflipped, &hierarchyOrder}) Remember(*list);
    for (const auto& pair : anchorPairs) Remember({pair.first});

    for (const auto& object : mirrorObjects)
        if (object) object->GetTransform().SetPosition(object->GetTransform().Position() * Vec2{-1, 1});
    for (const auto& [object, model] : anchorPairs) {
        if (!object || !model) continue;
        const Transform& at = model->GetTransform();
        object->GetTransform()
            .SetPivot(at.Pivot())
            .SetPosition(at.Position())
            .SetAnchors(at.AnchorMin(), at.AnchorMax());
        if (cloneRotation) object->GetTransform().SetRotation(at.Rotation());
    }
    for (const auto& object : flipObjects)
        if (object) Flip(*object);
    for (const auto& object : unflipped)
        if (object && object->GetTransform().ToWorld().Determinant() < 0) Flip(*object);
    int index = 0;
    for (const auto& object : hierarchyOrder) {
        if (object) object->SetSiblingIndex(index);
        ++index;
    }
}

void LTRFitController::SetLTR() {
    std::ranges::stable_sort(before_, {}, &Place::order);
    for (const Place& place : before_) {
        if (!place.object) continue;
        place.object->GetTransform()
            .SetPosition(place.position)
            .SetScale(place.scale)
            .SetPivot(place.pivot)
            .SetAnchors(place.anchorMin, place.anchorMax)
            .SetRotation(place.rotation);
        place.object->SetSiblingIndex(place.order);
    }
    before_.clear();
}

}  // namespace ui
