#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace foundation {

/// Shows the name of the language that the settings hold.
class LanguageIndicatorUI final : public engine::Component {
public:
    struct LanguageShown {
        std::string key;     // the language's code
        std::string output;  // what is shown for it
    };
    engine::Ref<engine::Label> tmp;  // none: the first one here or below
    std::vector<LanguageShown> languages;

    void Refresh();

private:
    void OnStart() override { Refresh(); }
};

}  // namespace foundation
