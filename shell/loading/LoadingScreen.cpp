#include "shell/loading/LoadingScreen.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/settings/GlobalSettings.h"

namespace shell {
using namespace engine;

void LoadingScreen::OnCreate() {
    loadingBar->SetActive(barActive);
    if (descriptionText) descriptionText->GetObject().SetActive(false);
    if (disableOnAwake) GetObject().SetActive(false);
}

void LoadingScreen::UpdateLoading(const LoadingUpdate& update) {
    if (!barActive) {
        OnStartLoading.Raise();
        barActive = true;
        loadingBar->SetActive(true);
    }
    UpdateLoadingDirect(float(update.current) / float(update.max));
    if (!descriptionText) return;
    if (update.text.empty())
        descriptionText->GetObject().SetActive(false);
    else
        descriptionText->SetText(update.text);
}

void LoadingScreen::UpdateLoadingDirect(float fraction) {
    filling_.Stop();
    Picture& fill = *loadingFill;
    filling_ = Change(fill, fill.Fill(), fraction, fillTime, [&fill](float amount) { fill.SetFill(amount); });
}

void LoadingScreen::UpdateLoadingInstant(float fraction) { loadingFill->SetFill(fraction); }

void LoadingScreen::FinishLoading(float introTime) {
    const bool introIsDue = FirstLoad && introTime != 0;
    ShowIntro(introTime, [this, introIsDue] {
        loadingScreenCG->SetBlocksTouches(false);  // what comes next may be touched as soon as it is seen
        if (introIsDue)
            loadingScreenCG->SetAlpha(0);
        else
            Fade(*loadingScreenCG, 0, 0.5);
        foundation::Extensions::Delay(*this, 1, [this] { GetObject().SetActive(false); });
    });
}

void LoadingScreen::ShowIntro(float seconds, std::function<void()> onDone) {
    if (FirstLoad && seconds != 0 && TryInstantiateIntro()) {
        FirstLoad = false;
        Group& intro = *introImageInstance_;
        foundation::Extensions::Visible(intro, true);
        intro.SetAlpha(0);
        Sequence(*this).Append(Fade(intro, 1, 0.5)).Wait(seconds).Call([&intro, onDone] {
            Fade(intro, 0, 0.5);
            onDone();
        });
        return;
    }
    if (introImageInstance_) introImageInstance_->GetObject().SetActive(false);
    onDone();
}

bool LoadingScreen::TryInstantiateIntro() {
    if (introImageInstance_) return true;
    const auto& settings = foundation::GlobalSettings::Current();
    const auto make =
        settings.useRegionalIntro ? introsByRegion.TryGetValue(settings.Region) : introsByRegion.defaultValue;
    if (make) introImageInstance_ = Copy(*make, GetObject()).Get<Group>();
    return bool(introImageInstance_);
}

}  // namespace shell
