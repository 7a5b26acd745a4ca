#include "shell/openingpanel/OpeningPanelUI.h"

#include "engine/core/World.h"
#include "engine/show/Group.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/settings/GlobalSettings.h"
#include "shell/loading/LoadingScreen.h"
#include "shell/main/AppManager.h"
#include "shell/startup/SetupManager.h"
#include "ui/WhatsInItPopUpScript.h"

namespace shell {
using namespace engine;
using foundation::Extensions::Delay, foundation::Extensions::Visible;

void OpeningPanelUI::OnCreate() {
    signupButton->onClick.Add(*this, [this] { OnSignupPress.Raise(); });
    teacherButton->onClick.Add(*this, [this] { OnClassLoginFlow.Raise(); });
    playNowButton->onClick.Add(*this, [this] {
        OnPlayPress.Raise();
        ShowLoading();
    });
    introduction->OnExit.Bind(*introduction, &ui::WhatsInItPopUpScript::Hide);
}

void OpeningPanelUI::SetOpeningUI() {
    if (foundation::GlobalSettings::Current().RegionLanguages.Count() == 1) changeLanguage->SetActive(false);
    if (isMovingToMain_) return;
    HideLoading();
    OfferIntroduction();
    OnStudentLogin.Raise();
}

void OpeningPanelUI::OfferIntroduction() {
    constexpr float kShare = 0.25f;  // of the starts
    const bool isWanted = std::exchange(ui::WhatsInItPopUpScript::ShowImmediate, false);
    if (!isWanted && !GetWorld().random.Chance(kShare)) return;
    Delay(*this, 1, [this] {
        if (!isMovingToMain_) introduction->Show();
    });
}

void OpeningPanelUI::ShowLoading() {
    StopRoutine(hiding_);
    loadingScreen->GetObject().SetActive(true);
    if (!isMovingToMain_) AdvanceLoading(0);
    Visible(*buttons, false);
    OnShowLoading.Raise();
}

void OpeningPanelUI::HideLoading() {
    hiding_ = Delay(*this, 1, [this] {
        if (isMovingToMain_) return;
        loadingScreen->GetObject().SetActive(false);
        Visible(*buttons, true);
        OnHideLoading.Raise();
    });
}

void OpeningPanelUI::WaitForSetupAndMove() {
    foundation::Extensions::WaitUntilPredicate(
        *this, [] { return SetupManager::SetupComplete; }, [this] { MoveToMain(); });
}

void OpeningPanelUI::MoveToMain() {
    if (std::exchange(isMovingToMain_, true)) return;
    introduction->Hide();
    AdvanceLoading(1);
    StartRoutine(WaitForMainToBeReady());
    GetWorld().SetActiveScene(GetObject().GetScene());
    OnMoveToMain.Raise();
}

void OpeningPanelUI::AdvanceLoading(int current) { loadingScreen->UpdateLoading({current, 8}); }

Routine<> OpeningPanelUI::WaitForMainToBeReady() {
    const auto loading = GetWorld().Load("MainScene");
    while (!loading->Done()) {
        loadingScreen->UpdateLoadingDirect(loading->Progress());
        co_await RealSeconds(0.5);
    }
    AdvanceLoading(4);
    OnLoadingMainComplete.Raise();

    const Ref<AppManager> app = GetWorld().Find<AppManager>();  // the main scene may be left or built anew meanwhile
    AdvanceLoading(6);
    for (float shown = app ? app->GameInited() : 0; app && app->GameInited() < 1;) {
        if (app->GameInited() != shown) OnMainLoadingProgressChange.Raise(shown = app->GameInited());
        co_await NextFrame();
    }
    co_await Seconds(1);
    AdvanceLoading(8);
    co_await Seconds(2);
    GetWorld().Unload(GetObject().GetScene());
}

void OpeningPanelUI::ResetScene() { GetWorld().Load(GetObject().GetScene().Name(), LoadMode::Alone); }

}  // namespace shell
