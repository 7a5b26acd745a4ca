#include "foundation/screens/ScreenSwapper.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace foundation {
using namespace engine;
using Extensions::SelfInvoke;
namespace {

constexpr Vec2 kBelow{0, -50};  // where the loading bar comes from and goes to

}  // namespace

void ScreenSwapper::OnCreate() {
    if (instance) return GetObject().Destroy();
    instance = *this;
    IsAnimating = false;
    if (!loadingBar) return;
    loadingBar->SetAlpha(0);
    loadingBarFill->SetFill(0);
    loadingBarStart_ = loadingBar->GetTransform().Position();
}

// Covers.

Template ScreenSwapper::TemplateOf(const std::string& name) const {
    Template found = gameTheme.ContainsGame(name) ? gameSwapAnim : Template();
    for (const ScreenSwapAnimator& cover : swapAnims)
        if (cover.name == name) found = cover.gameObj;
    return found;
}

bool ScreenSwapper::ChooseCover(const std::string& name) {
    currentAnim_ = nullptr;
    const Template make = TemplateOf(name);
    if (!make) {
        Logger::LogError(this, "Swap animator " + name + " does not exist.");
        return false;
    }
    Object& cover = Copy(make, GetObject());
    if (SwapToGame* decoration = cover.GetInChildren<SwapToGame>()) decoration->Init(gameTheme.GetGameTheme(name));
    currentAnim_ = cover.GetInChildren<ClipPlayer>();
    if (!currentAnim_) {
        Logger::LogError(this, "No animator found on " + cover.Name() + "!");
        cover.Destroy();
        return false;
    }
    currentAnimatorObj_ = cover;
    return true;
}

double ScreenSwapper::GetCurrentAnimationTime() const { return currentAnim_ ? currentAnim_->CurrentClipLength() : 0; }

void ScreenSwapper::RemoveCover() {
    if (currentAnimatorObj_) currentAnimatorObj_->Destroy();
    IsAnimating = false;
}

Routine<> ScreenSwapper::TakeCoverAway() {
    currentAnim_->SetTrigger("OutAnimation");
    co_await EndOfFrame();
    swapReady_ = true;
    co_await Seconds(GetCurrentAnimationTime());
    co_await NextFrame();
    RemoveCover();
}

// Changes of screens.

void ScreenSwapper::SwapScreens(const std::string& cover, Action action, bool swapWhenReady) {
    if (currentAnimatorObj_) {
        Logger::LogError(this, "Trying to swap while swapping!");
        return SelfInvoke(action);
    }
    if (!active || !ChooseCover(cover)) return SelfInvoke(action);
    swapReady_ = swapWhenReady;
    IsAnimating = true;
    StartRoutine(Swap(std::move(action), swapWhenReady));
}

Routine<> ScreenSwapper::Swap(Action action, bool swapWhenReady) {
    co_await Seconds(GetCurrentAnimationTime());
    SelfInvoke(action);
    co_await Seconds(0.1);
    if (!swapWhenReady) co_await Until([this] { return swapReady_; });
    co_await TakeCoverAway();
}

bool ScreenSwapper::StartSwap(const std::string& cover, const Action& action) {
    if (currentAnimatorObj_) {
        Logger::LogError(this, "Trying to swap while swapping!");
        return false;
    }
    if (!active || !ChooseCover(cover)) {
        SelfInvoke(action);
        return false;
    }
    IsAnimating = true;
    swapReady_ = true;
    return true;
}

void ScreenSwapper::SwapAndWaitUntil(const std::string& cover, std::function<bool()> condition, Action action) {
    if (!StartSwap(cover, action)) return;
    StartRoutine(SwapAround([condition, action]() -> Routine<> {
        SelfInvoke(action);
        co_await Until(condition);
    }));
}

void ScreenSwapper::SwapAndWaitUntil(const std::string& cover, std::function<Routine<>()> routine, Action action) {
    if (!StartSwap(cover, action)) return;
    StartRoutine(SwapAround([routine, action]() -> Routine<> {
        SelfInvoke(action);
        co_await routine();
    }));
}

void ScreenSwapper::SwapAndWaitUntil(const std::string& cover, std::function<Routine<>()> routine,
                                     std::function<bool()> condition) {
    if (!StartSwap(cover, {})) return;
    StartRoutine(SwapAround([routine, condition]() -> Routine<> {
        co_await routine();
        co_await Until(condition);
    }));
}

Routine<> ScreenSwapper::SwapAround(std::function<Routine<>()> change) {
    co_await Seconds(GetCurrentAnimationTime());
    co_await change();
    co_await Seconds(0.5);
    co_await TakeCoverAway();
}

// Changes of scenes.

void ScreenSwapper::LoadScene(const std::string& cover, const std::string& scene, Action before, Action after,
                              bool outAnimationAuto) {
    instance->swapReady_ = outAnimationAuto;
    instance->StartRoutine(instance->Load(cover, scene, std::move(before), std::move(after)));
}

Routine<> ScreenSwapper::Load(std::string cover, std::string scene, Action before, Action after) {
    IsAnimating = true;
    const bool covered = ChooseCover(cover);
    co_await NextFrame();
    co_await Seconds(GetCurrentAnimationTime());
    SelfInvoke(before);
    if (covered) co_await LoadingBarAppear();
    co_await ShowProgress(scene);
    SelfInvoke(after);
    co_await Until([this] { return swapReady_; });
    if (covered) {
        co_await LoadingBarReturn();
        co_await TakeCoverAway();
    }
    swapReady_ = true;
    IsAnimating = false;
}

Routine<> ScreenSwapper::ShowProgress(std::string scene) {
    const auto loading = GetWorld().Load(scene);
    float shown = 0;
    while (loading && !loading->Done()) {
        if (loading->Progress() != shown) LoadingBarFill(shown = loading->Progress());
        co_await NextFrame();
    }
    co_await LoadingBarFill(1);
}

Tween ScreenSwapper::LoadingBarAppear() {
    Object& bar = loadingBar->GetObject();
    bar.GetTransform().SetPosition(loadingBarStart_ + kBelow);
    loadingBarFill->SetFill(0);
    return Sequence(*this)
        .Append(Fade(*loadingBar, 1, 0.5))
        .Join(Move(bar, loadingBarStart_, 0.5).SetEase(Ease::OutBack));
}

Tween ScreenSwapper::LoadingBarFill(float progress) {
    filling_.Stop();
    Picture& fill = *loadingBarFill;
    return filling_ = Change(fill, fill.Fill(), progress, 0.25, [&fill](float amount) { fill.SetFill(amount); });
}

Tween ScreenSwapper::LoadingBarReturn() {
    Object& bar = loadingBar->GetObject();
    bar.GetTransform().SetPosition(loadingBarStart_);
    return Sequence(*this)
        .Append(Fade(*loadingBar, 0, 0.5))
        .Join(Move(bar, loadingBarStart_ + kBelow, 0.5).SetEase(Ease::InBack));
}

void ScreenSwapInitializer::OnCreate() {
    if (!ScreenSwapper::instance) GetWorld().Load("ScreenSwapper");
    GetObject().Destroy();
}

}  // namespace foundation
