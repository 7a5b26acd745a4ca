#include "conversation_sdk/voice/controllers/AppLifecycleManager.h"

#include "engine/app/App.h"

namespace kivo {

void AppLifecycleManager::OnCreate() {
    GetObject().KeepAcrossScenes();
    auto& app = GetWorld().System<engine::App>();
    app.onPause.Add(*this, [this](bool paused) {
        isPausing_ = paused;
        OnPaused.Raise(paused);
    });
    app.onFocus.Add(*this, [this](bool hasFocus) { OnFocused.Raise(hasFocus); });
    GetWorld().sceneLoaded.Add(*this, [this](engine::Scene&) { OnSceneLoaded.Raise(); });
    GetWorld().beforeRest.Add(*this, &AppLifecycleManager::Rest);
}

void AppLifecycleManager::Rest() {
    if (std::exchange(isPausing_, false) || std::exchange(hasQuit_, true)) return;
    OnQuit.Raise();
}

}  // namespace kivo
