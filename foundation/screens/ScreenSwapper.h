#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/World.h"
#include "engine/motion/Tween.h"
#include "foundation/screens/GameSwapTheme.h"

namespace engine {
class ClipPlayer;
class Group;
class Picture;
}  // namespace engine

namespace foundation {

/// Changes screens and scenes behind a cover: the cover comes in, the change is made, the cover goes.
///
///     ScreenSwapper::instance->SwapScreens("General", [this] { ShowLogin(); });
///
/// A cover is an object with a ClipPlayer that begins with its way in and takes the trigger "OutAnimation" for its way
/// out. Where a cover is missing, the change is made without one.
class ScreenSwapper final : public engine::Component {
public:
    static constexpr char kTypeName[] = "foundation::ScreenSwapper";
    using Action = std::function<void()>;
    struct ScreenSwapAnimator {
        std::string name;
        engine::Template gameObj;
    };

    /// The live swapper; its scene stays loaded for the whole run.
    static inline engine::Ref<ScreenSwapper> instance;
    /// A cover is on its way, up, or leaving.
    static inline bool IsAnimating = false;

    bool active = true;  // off: changes are made at once, without covers
    GameSwapTheme gameTheme;
    engine::Template gameSwapAnim;  // the cover for the games of the theme
    std::vector<ScreenSwapAnimator> swapAnims;
    engine::Ref<engine::Group> loadingBar;
    engine::Ref<engine::Picture> loadingBarFill;

    /// Runs the action while covered. Unless `swapWhenReady`, the cover then stays until SetReadyToSwap(true).
    /// While another cover is up, the action runs at once.
    void SwapScreens(const std::string& cover, Action action, bool swapWhenReady = true);
    /// Loads a scene beside the others while covered, with a loading bar. Unless `outAnimationAuto`, the cover then
    /// stays until SetReadyToSwap(true). One of the actions runs before, the other after the load.
    static void LoadScene(const std::string& cover, const std::string& scene, Action before = {}, Action after = {},
                          bool outAnimationAuto = true);

    // Each does what it says while covered. While another cover is up, nothing happens at all.
    void SwapAndWaitUntil(const std::string& cover, std::function<bool()> condition, Action action);
    void SwapAndWaitUntil(const std::string& cover, std::function<engine::Routine<>()> routine, Action action);
    void SwapAndWaitUntil(const std::string& cover, std::function<engine::Routine<>()> routine,
                          std::function<bool()> condition);

    /// The hidden change is done and the cover may leave.
    void SetReadyToSwap(bool ready) { swapReady_ = ready; }
    /// Seconds of the clip that the cover plays now.
    double GetCurrentAnimationTime() const;

    engine::Tween LoadingBarAppear();
    engine::Tween LoadingBarFill(float progress);
    engine::Tween LoadingBarReturn();

private:
    void OnCreate() override;

    /// False when there is no such cover, or it can't move; then there is nothing to take away.
    bool ChooseCover(const std::string& name);
    engine::Template TemplateOf(const std::string& name) const;
    /// Whether a cover came up, behind which the caller goes on.
    bool StartSwap(const std::string& cover, const Action& action);
    void RemoveCover();

    engine::Routine<> Swap(Action action, bool swapWhenReady);
    engine::Routine<> SwapAround(std::function<engine::Routine<>()> change);
    engine::Routine<> Load(std::string cover, std::string scene, Action before, Action after);
    engine::Routine<> ShowProgress(std::string scene);
    engine::Routine<> TakeCoverAway();

    engine::Ref<engine::Object> currentAnimatorObj_;
    engine::Ref<engine::ClipPlayer> currentAnim_;
    engine::Vec2 loadingBarStart_;
    engine::Tween filling_;
    bool swapReady_ = true;
};

/// Sits in a start scene and loads the scene of the swapper, once.
class ScreenSwapInitializer final : public engine::Component {
private:
    void OnCreate() override;
};

}  // namespace foundation
