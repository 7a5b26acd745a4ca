#include "shell/startup/ResolutionSetter.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/show/Camera.h"
#include "engine/show/Stage.h"
#include "foundation/settings/GlobalSettings.h"

namespace shell {
namespace {

constexpr float kPhoneRatio = 1.7777778f;  // 16:9

}  // namespace

void ResolutionSetter::OnStart() {
    const engine::Stage& stage = GetWorld().System<engine::Stage>();
    const engine::Vec2 screen = stage.Screen();
    if (!foundation::GlobalSettings::Current().NeedToFitTablet(screen, stage.Dpi())) return;
    const float ratio = std::max(screen.x, screen.y) / std::min(screen.x, screen.y) / kPhoneRatio;
    if (ratio < 1) GetObject().Get<engine::Camera>()->view = {0, (1 - ratio) / 2, 1, ratio};
}

}  // namespace shell
