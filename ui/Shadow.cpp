#include "ui/Shadow.h"

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kReach = 40;  // pixels of the picture beyond the thing

}  // namespace

void Shadow::OnCreate() { sprite_ = GetWorld().System<Pictures>().Get("ui/shadow"); }

void Shadow::Draw(Painter& painter, const Color& tint) const {
    const Rect thing = GetTransform().Bounds();
    const Rect area{thing.x - softness, thing.y - softness - drop, thing.width + 2 * softness,
                    thing.height + 2 * softness};
    painter.DrawSliced(sprite_, GetTransform().ToWorld(), area, tint, softness / kReach);
}

void AddLowShadow(Object& object) {
    Shadow& shadow = object.Add<Shadow>();
    shadow.softness = 22;
    shadow.drop = 10;
}

}  // namespace ui
