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

Routine<> LoadUncovered(std::string scene, ScreenSwapper::Action before, ScreenSwapper::Action after) {
    SelfInvoke(before);
    const auto loading = World::Current().Load(scene);
    if (loading) co_await Until([loading] { return loading->Done(); });
    SelfInvoke(after);
}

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

ScreenSwapper::Run ScreenSwapper::MakeCover(const std::string& name) {
    const Template make = TemplateOf(name);
    if (!make) {
        Logger::LogError(this, "Swap animator " + name + " does not exist.");
        return {};
    }
    Object& cover = Copy(make, GetObject());
    if (SwapToGame* decoration = cover.GetInChildren<SwapToGame>()) decoration->Init(gameTheme.GetGameTheme(name));
    if (ClipPlayer* player = cover.GetInChildren<ClipPlayer>()) return {cover, *player};
    Logger::LogError(this, "No animator found on " + cover.Name() + "!");
    cover.Destroy();
    return {};
}

double ScreenSwapper::Run::ClipSeconds() const { return player ? player->CurrentClipLength() : 0; }

double ScreenSwapper::GetCurrentAnimationTime() const { return runs_.empty() ? 0 : runs_.back().ClipSeconds(); }

bool ScreenSwapper::IsCovered() const {
    return std::ranges::any_of(runs_, [](const Run& run) { return bool(run.cover); });
}

void ScreenSwapper::SetReadyToSwap(bool ready) {
    for (Run& run : runs_) run.isReady = ready;
}

ScreenSwapper::Run& ScreenSwapper::Begin(Run run) {
    IsAnimating = true;
    return runs_.emplace_back(std::move(run));
}

void ScreenSwapper::End(Run& run) {
    if (run.cover) run.cover->Destroy();
    runs_.remove_if([&](const Run& each) { return &each == &run; });
    IsAnimating = !runs_.empty();
}

Routine<> ScreenSwapper::TakeCoverAway(Run& run) {
    if (run.player) run.player->SetTrigger("OutAnimation");
    co_await EndOfFrame();
    co_await Seconds(run.ClipSeconds());
    co_await NextFrame();
    End(run);
}

// Changes of screens.

void ScreenSwapper::SwapScreens(const std::string& cover, Action action, bool swapWhenReady) {
    if (IsCovered()) {
        Logger::LogError(this, "Trying to swap while swapping!");
        return SelfInvoke(action);
    }
    Run* run = StartSwap(cover, action);
    if (!run) return;
    run->isReady = swapWhenReady;
    StartRoutine(Swap(*run, std::move(action)));
}

Routine<> ScreenSwapper::Swap(Run& run, Action action) {
    co_await Seconds(run.ClipSeconds());
    SelfInvoke(action);
    co_await Seconds(0.1);
    if (!run.isReady) co_await Until([&run] { return run.isReady; });
    co_await TakeCoverAway(run);
}

ScreenSwapper::Run* ScreenSwapper::StartSwap(const std::string& cover, const Action& action) {
    if (IsCovered()) {
        Logger::LogError(this, "Trying to swap while swapping!");
        return nullptr;
    }
    Run run = active ? MakeCover(cover) : Run();
    if (run.cover) return &Begin(std::move(run));
    SelfInvoke(action);
    return nullptr;
}

void ScreenSwapper::SwapAndWaitUntil(const std::string& cover, std::function<bool()> condition, Action action) {
    Run* run = StartSwap(cover, action);
    if (!run) return;
    StartRoutine(SwapAround(*run, [condition, action]() -> Routine<> {
        SelfInvoke(action);
        co_await Until(condition);
    }));
}

void ScreenSwapper::SwapAndWaitUntil(const std::string& cover, std::function<Routine<>()> routine, Action action) {
    Run* run = StartSwap(cover, action);
    if (!run) return;
    StartRoutine(SwapAround(*run, [routine, action]() -> Routine<> {
        SelfInvoke(action);
        co_await routine();
    }));
}

void ScreenSwapper::SwapAroundBoth(const std::string& cover, std::function<Routine<>()> routine,
                                   std::function<bool()> condition) {
    Run* run = StartSwap(cover, {});
    if (!run) return;
    StartRoutine(SwapAround(*run, [routine, condition]() -> Routine<> {
        co_await routine();
        co_await Until(condition);
    }));
}

Routine<> ScreenSwapper::SwapAround(Run& run, std::function<Routine<>()> middle) {
    co_await Seconds(run.ClipSeconds());
    co_await middle();
    co_await Seconds(0.5);
    co_await TakeCoverAway(run);
}

// Changes of scenes.

void ScreenSwapper::LoadScene(const std::string& cover, const std::string& scene, Action before, Action after,
                              bool outAnimationAuto) {
    if (!instance) {
        World& world = World::Current();
        Logger::LogError(kTypeName, "There is no swapper yet: " + scene + " comes without a cover.");
        world.routines.Start(world.Persistent().Life(), LoadUncovered(scene, std::move(before), std::move(after)));
        return;
    }
    if (instance->isLoading_) return Logger::LogError(instance.Get(), "Trying to load " + scene + " while loading!");
    instance->isLoading_ = true;
    Run& run = instance->Begin(instance->MakeCover(cover));
    run.isReady = outAnimationAuto;
    instance->StartRoutine(instance->Load(run, scene, std::move(before), std::move(after)));
}

Routine<> ScreenSwapper::Load(Run& run, std::string scene, Action before, Action after) {
    co_await NextFrame();
    co_await Seconds(run.ClipSeconds());
    SelfInvoke(before);
    if (run.cover) co_await LoadingBarAppear();
    co_await ShowProgress(scene);
    SelfInvoke(after);
    co_await Until([&run] { return run.isReady; });
    if (run.cover) co_await LoadingBarReturn();
    isLoading_ = false;
    co_await TakeCoverAway(run);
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
