#include "foundation/developer/LanguageTestManager.h"

#include "engine/core/World.h"
#include "foundation/language/LocalizationResolver.h"
#include "ui/LanguageText.h"

namespace foundation {

void LanguageTestManager::OnStart() {
    static constexpr const char* kCodes[]{"US_en", "IL_iw", "IL_ar"};
    for (ui::LanguageText* text : GetWorld().FindAll<ui::LanguageText>(true))
        if (text->identifier.empty()) text->identifier = keyForDynamicTexts;
    LocalizationResolver::Instance()->InitializeProperties(kCodes[int(language)]);
}

}  // namespace foundation
