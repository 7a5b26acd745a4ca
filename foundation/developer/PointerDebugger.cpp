#include "foundation/developer/PointerDebugger.h"

#include "engine/core/World.h"
#include "engine/show/Stage.h"
#include "engine/touch/Touches.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {
namespace {

std::string Whole(float number) { return std::to_string(std::lround(number)); }

}  // namespace

void PointerDebugger::OnStart() {
    const engine::Vec2 screen = GetWorld().System<engine::Stage>().Screen();
    Logger::Log(this, "[POINTER] Resolution: " + Whole(screen.x) + "x" + Whole(screen.y));
    GetWorld().System<engine::Touches>().pressed.Add(*this, [this](const engine::Touch& touch) { LogPress(touch); });
}

void PointerDebugger::LogPress(const engine::Touch& touch) const {
    if (!GlobalSettings::Current().logPointerPosition) return;
    Logger::Log(this, "[POINTER] position: (" + Whole(touch.position.x) + ", " + Whole(touch.position.y) +
                          ") | selected: " + (touch.over ? touch.over->Name() : "None"));
}

}  // namespace foundation
