#include "accounts/flow/FlowProgressBar.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Tweens.h"
#include "engine/show/Group.h"
#include "ui/Corners.h"
#include "ui/Gauges.h"

namespace accounts {
using namespace engine;

void FlowProgressBar::OnCreate() {
    instance_ = *this;
    GetObject().Get<Group>()->SetAlpha(0);
}

void FlowProgressBar::EnableProgressBar() {
    if (instance_) instance_->Show(true);
}

void FlowProgressBar::DisableProgressBar() {
    if (instance_) instance_->Show(false);
}

void FlowProgressBar::UpdateProgressBar(float fraction) {
    if (instance_) instance_->bar->Set(fraction);
}

void FlowProgressBar::Show(bool shown) {
    Group& group = *GetObject().Get<Group>();
    StopTweens(group);
    Fade(group, shown ? 1.f : 0.f, 0.5);
}

FlowProgressBar& AddFlowProgressBar(Object& page) {
    const BuildScope building(page.GetWorld());
    Object& object = page.Add("FlowProgress");
    ui::PlaceInCorner(object, ui::Corner::TopStart, {0, 130});
    // On a tablet, too, it is in the middle, so that its star never covers Quilly, who looks over the card.
    Transform& place = object.GetTransform();
    place.SetSize({620, 44}).SetAnchor({0.5f, place.AnchorMin().y}).SetPosition({6, place.Position().y});
    object.Add<Group>().SetBlocksTouches(false);
    FlowProgressBar& progress = object.Add<FlowProgressBar>();
    progress.bar = ui::Progress(object);
    return progress;
}

}  // namespace accounts
