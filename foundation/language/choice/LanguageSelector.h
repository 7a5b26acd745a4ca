#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace foundation {

class LanguageSelectUI;

/// A popup or page in which the app's language is chosen and confirmed.
class LanguageSelector final : public engine::Component {
public:
    std::vector<std::string> languages;  // none: those of the region
    engine::SceneSignal<const std::string&> OnLanguageChange;
    bool isPopup = true;  // closes when the choice stays what it was

    const std::string& CurrentLanguage() const { return currentLanguage_; }
    void ChooseLanguage(const std::string& language);
    void SignalLanguageChange(const std::string& language);

private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<LanguageSelectUI> selectUI_;
    std::string currentLanguage_;
    bool setupComplete_ = false;
};

}  // namespace foundation
