#include "accounts/signin/ApproveTickAnimation.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "ui/Palette.h"
#include "ui/Picture.h"

namespace accounts {
using namespace engine;

void ApproveTickAnimation::ApproveAnimation() {
    movement_.Stop();
    Transform& tick = approveTransform->GetTransform();
    if (approveTickSize == Vec2{}) approveTickSize = tick.Size();
    tick.SetSize({}).SetRotation(0);
    movement_ = Sequence(*this)
                    .Append(Spin(*approveTransform, -720, animationTime).SetEase(Ease::OutBack))
                    .Join(Resize(*approveTransform, approveTickSize, animationTime).SetEase(Ease::OutBack))
                    .Wait(stayTime)
                    .Append(Resize(*approveTransform, {}, animationTime).SetEase(Ease::InBack));
}

ApproveTickAnimation& AddApproveTick(Object& parent, float size) {
    const BuildScope building(parent.GetWorld());
    Object& tick = ui::Picture(parent, "ui/circle", {.name = "Tick", .box = {size, size}, .color = ui::color::leaf});
    Object& sign = ui::Picture(tick, "ui/check", {.name = "Sign", .box = {1, 1}});
    sign.GetTransform().SetAnchors({0.22f, 0.2f}, {0.78f, 0.76f}).SetSize({});
    auto& animation = parent.Add<ApproveTickAnimation>();
    animation.approveTransform = tick;
    return animation;
}

}  // namespace accounts
