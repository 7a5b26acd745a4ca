#include "foundation/language/PrefabLocaliser.h"

#include <algorithm>

#include "foundation/language/LocalizationResolver.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {

engine::Template PrefabLocaliser::GetCorrectVariant() const {
    for (const auto& [region, panels] : variantReferences) {
        if (region != GlobalSettings::Current().Region) continue;
        for (const auto& [language, panel] : panels)
            if (language == LocalizationResolver::GameLanguage) return panel;
    }
    if (baseReferences.empty()) return originalPrefab;
    const LocalizationResolver* resolver = LocalizationResolver::Instance();
    const Bases direction = resolver && resolver->RightToLeft() ? Bases::RTL : Bases::LTR;
    const auto base = std::ranges::find(baseReferences, direction, &BaseReference::baseDirection);
    return base == baseReferences.end() ? engine::Template() : base->theBase;
}

void PrefabLocaliser::CreateInstance() {
    if (runTimeVariant_) return;
    const engine::Template make = GetCorrectVariant();
    if (!make) return;
    runTimeVariant_ = engine::Copy(make, GetObject());
    if (instanceName.empty()) return;
    runTimeVariant_->SetSiblingIndex(0);
    runTimeVariant_->SetName(instanceName);
}

void PrefabLocaliser::InitializeVariant(const std::function<void(engine::Object&)>& onSuccess,
                                        const OnFailure& onFailure) {
    CreateInstance();
    if (!runTimeVariant_) return Fail(VariantErrorType::Other, VariantErrorType::NoComponentFound, onFailure);
    if (onSuccess) onSuccess(*runTimeVariant_);
    OnSuccess.Raise(*runTimeVariant_);
}

void PrefabLocaliser::Fail(VariantErrorType told, VariantErrorType raised, const OnFailure& onFailure) {
    if (onFailure) onFailure(told);
    OnFail.Raise(raised);
}

}  // namespace foundation
