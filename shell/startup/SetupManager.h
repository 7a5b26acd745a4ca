#pragma once

#include <string>

#include "engine/core/Signal.h"
#include "engine/core/World.h"
#include "shell/loading/LoadingScreen.h"

namespace backend {
class GlobalSettingsManager;
class LoadingContent;
class RequestCaller;
}  // namespace backend
namespace foundation {
class LocalizationResolver;
class SettingsManager;
}  // namespace foundation

namespace shell {

class IntroInit;

/// Brings the app from a cold start to its first screen: makes the managers that live for the whole run, then loads the
/// settings and the language, step by step of the loading bar.
class SetupManager final : public engine::Component {
public:
    static constexpr char kTypeName[] = "shell::SetupManager";

    /// A start has finished. Survives changes of scene.
    static inline bool SetupComplete = false;

    engine::SceneSignal<> OnSetupComplete;
    engine::Ref<LoadingScreen> loadingScreen;
    std::string screenSwapSceneName = "ScreenSwapper";

    // What the managers are made from when there are none yet.
    engine::Template globalSettingsPrefab, settingsPrefab, localizerPrefab, loadingContentPrefab;

private:
    void OnCreate() override;

    /// Finds the one T of the app, or makes it.
    template <class T>
    engine::Ref<T> InstantiateCheck(const engine::Template& prefab);
    void InitializeScreenSwapper();
    void AdvanceLoading(int current);

    engine::Routine<> Boot();
    engine::Routine<> LoadGlobalSettings();
    engine::Routine<> LoadSettings();
    engine::Routine<> SetupLocalizer();
    /// The child's language, as far as the settings know it.
    std::string TryToGetLanguage();
    void EndSetup(float introTime);

    engine::Ref<backend::GlobalSettingsManager> globalSettings_;
    engine::Ref<foundation::SettingsManager> settingsManager_;
    engine::Ref<foundation::LocalizationResolver> localizationResolver_;
    engine::Ref<backend::LoadingContent> loadingContent_;
    engine::Ref<IntroInit> intro_;
};

}  // namespace shell
