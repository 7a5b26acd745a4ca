#include "app/Standalone.h"

#include "backend/content/GlobalSettingsManager.h"
#include "backend/content/LoadingContent.h"
#include "engine/app/App.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/settings/SettingsManager.h"
#include "shell/games/IGame.h"

namespace app {
namespace {

/// Games lie down, and whoever is through with one has nowhere else to go.
void HostGame(engine::App& app) {
    auto* game = app.world.Find<shell::IGame>(true);
    if (!game) return;
    app.Turn(engine::Orientation::Landscape);
    game->OnGameClose.Add([&app] { app.Quit(); });
}

}  // namespace

void PrepareStandalone(engine::App& app) {
    app.world.sceneLoaded.Add([&app](engine::Scene&) { HostGame(app); });

    auto& languages = foundation::GlobalSettings::Current().RegionLanguages;
    for (const char* language : {"US_en", "IL_iw"}) languages[language] = {.Language = language, .CsvVersion = "0"};

    engine::Object& managers = app.world.Persistent().Add("Managers");
    auto& settings = managers.Add("Settings").Add<foundation::SettingsManager>();
    settings.InitialSetup();
    auto& resolver = managers.Add("Localizer").Add<foundation::LocalizationResolver>();
    resolver.download = [&app](const std::string& language, auto onTable, auto onFail) {
        const auto table = app.files.Read(app.folders.content / "texts" / (language + ".csv"));
        if (table)
            onTable(*table);
        else
            onFail();
    };
    resolver.AssignToSettings(settings);
    const auto language = settings.GetSetting(foundation::BaseSettings::Settings::Language);
    const bool known = language && languages.ContainsKey(*language);
    resolver.InitializeProperties(known ? *language : foundation::LocalizationResolver::kDefaultLanguage);

    managers.Add("LoadingContent").Add<backend::LoadingContent>();
    managers.Add("GlobalSettings").Add<backend::GlobalSettingsManager>().InitialSetup("", "", {});
}

}  // namespace app
