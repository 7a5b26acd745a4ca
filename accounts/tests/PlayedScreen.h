#pragma once

#include "engine/data/Files.h"
#include "foundation/language/LanguageContainer.h"
#include "foundation/tests/PlayedApp.h"
#include "ui/Language.h"

namespace accounts {

/// An app that speaks English.
class PlayedScreen : public foundation::PlayedApp {
public:
    explicit PlayedScreen(engine::AppOptions options = {.width = 1920, .height = 1080})
        : PlayedApp(std::move(options)) {
        app.world.System<ui::Language>().Speak(
            {.find = [this](const std::string& key) { return texts_.TextByKey.TryGetValue(key); },
             .weight = [](auto, auto) { return 500; }});
    }

private:
    const foundation::LanguageContainer texts_ =
        foundation::LanguageContainer::FromTable(app.files.Read(app.folders.content / "texts" / "US_en.csv").value());
};

}  // namespace accounts
