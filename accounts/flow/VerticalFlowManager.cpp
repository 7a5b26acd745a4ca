#include "accounts/flow/VerticalFlowManager.h"

#include "accounts/flow/FlowEvents.h"
#include "accounts/flow/Flows.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/settings/GlobalSettings.h"
#include "shell/main/AppManager.h"
#include "shell/startup/SetupManager.h"
#include "shell/turning/FlipPhoneWarning.h"

namespace accounts {
using namespace engine;
using foundation::ScreenSwapper;
namespace {

bool IsSetUp() { return shell::SetupManager::SetupComplete; }

/// Runs behind a cover. The bar is half full when the scene is loaded, and full when it is ready.
Routine<> LoadMainScene(ScreenSwapper& cover, Ref<Scene> flow) {
    World& world = cover.GetWorld();
    co_await Until(IsSetUp);
    co_await cover.LoadingBarAppear();
    const auto loading = world.Load("MainScene");
    float shown = 0;
    const auto show = [&](float part) {
        if (part != shown) cover.LoadingBarFill(shown = part);
    };
    co_await Until([&] {
        show(loading->Progress() / 2);
        return loading->Done();
    });
    co_await Until([&] {
        const auto* app = world.Find<shell::AppManager>();
        if (app) show((1 + app->GameInited()) / 2);
        return app && app->GameInited() >= 1;
    });
    world.SetActiveScene(*world.FindScene("MainScene"));
    if (flow) world.Unload(*flow);
    co_await cover.LoadingBarReturn();
}

}  // namespace

void VerticalFlowManager::OnCreate() {
    for (const EventKey key : {EventKey::NoAccountPresent, EventKey::AutoLoginUnverified})
        FlowEvents::Register(key, *this, [this, key](auto&) { StartFlowOnEvent(key); });
    FlowEvents::Register(EventKey::AutoLogin, *this, [this](auto&) {
        StartRoutine([this]() -> Routine<> {
            co_await Until(IsSetUp);
            MoveToMain();
        });
    });
    FlowEvents::Register(EventKey::ReturnToGame, *this, [this](auto&) { MoveToMain(); });
    FlowEvents::Register(EventKey::LoginRequest, *this,
                         [this](auto&) { FlowEvents::Invoke(EventKey::LoginDataSend, regData->Data); });
    FlowEvents::Register(EventKey::RegistrationRequest, *this,
                         [this](auto&) { FlowEvents::Invoke(EventKey::RegistrationDataSend, regData->Data); });
    stateMachine->OnFlowEnd.Add(*this, &VerticalFlowManager::MoveToMain);
}

void VerticalFlowManager::StartFlowOnEvent(EventKey key) {
    if (hasBegun_) return;
    hasBegun_ = true;
    StartRoutine([this, key]() -> Routine<> {
        co_await Until(IsSetUp);
        StartFlow(key);
    });
}

void VerticalFlowManager::StartFlow(EventKey key) {
    const FlowRegionStructure region = *flowsByRegion.TryGetValue(foundation::GlobalSettings::Current().Region);
    const FlowPreset opening = region.Opening(key);
    stateMachine->returnToGameOnBack = opening->BackToGameOnCancel();
    stateMachine->Init(opening->Sequence(), region.PagePool);
}

void VerticalFlowManager::MoveToMain() {
    if (movedToMain_) return;
    movedToMain_ = true;
    Flows::NoteVisit();
    foundation::AppEventSystem::Invoke(foundation::EventID::LobbyFlow::OrientationChange,
                                       shell::TurnRequest{Orientation::Landscape, {}});
    StartRoutine([this]() -> Routine<> {
        // Another cover may still be leaving.
        co_await Until([] { return ScreenSwapper::instance && !ScreenSwapper::IsAnimating; });
        ScreenSwapper& cover = *ScreenSwapper::instance;
        cover.SwapAndWaitUntil(
            "ProfileToMain", [&cover, flow = Ref(GetObject().GetScene())] { return LoadMainScene(cover, flow); },
            ScreenSwapper::Action());
    });
}

}  // namespace accounts
