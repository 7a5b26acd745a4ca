#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/core/World.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/touch/Handlers.h"

namespace shell {

/// Leaves a colourful splash wherever a child taps while waiting.
class LoadingScreenSplash final : public engine::Component, public engine::ClickHandler {
public:
    std::vector<std::string> splashSprites;
    std::vector<engine::Color> splashColors;
    float splashGrowTime = 0.5f;
    engine::Vec2 splashGrowMinMax{1, 1};
    engine::Ease animationEase = engine::Ease::OutBounce;
    int maxImages = 50;  // then the oldest splash is used again
    bool CleanOnDisable = true;

    void Splash(engine::Vec2 screenPosition);
    void Clean();

private:
    void OnCreate() override;
    void OnDisable() override;
    void OnClick(const engine::Touch& touch) override { Splash(touch.start); }

    void SetupSplash(engine::Object& image, engine::Vec2 screenPosition);
    engine::Tween SplashAnimation(engine::Object& image, float grow);

    std::deque<engine::Object*> imageQueue_;  // below this object; the next to be used is in front
};

}  // namespace shell
