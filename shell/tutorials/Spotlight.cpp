#include "shell/tutorials/Spotlight.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "ui/Look.h"

namespace shell {
using namespace engine;
namespace {

/// Follows the target, which the layout may still move.
class Spotlight final : public Component {
public:
    Ref<Object> target;

private:
    void OnLateUpdate() override {
        if (!target) return;
        constexpr float kMargin = 24;
        const Transform& place = target->GetTransform();
        const Rect bounds = place.Bounds();
        GetTransform().SetPivot(place.Pivot()).SetSize({bounds.width + kMargin * 2, bounds.height + kMargin * 2});
        GetTransform().SetToWorld(place.ToWorld());
    }
};

}  // namespace

Object& AddHole(Object& parent, Object& target) {
    Object& hole = parent.Add("Shade");
    ui::AddSlab(hole, ui::Flat(ui::color::paper, 48));
    Mask& mask = hole.Add<Mask>();
    mask.shape = Mask::Shape::OutsideOfGraphic;
    mask.showsGraphic = false;
    hole.Add<Spotlight>().target = target;
    return hole;
}

Object& AddGlow(Object& hole) {
    constexpr float kWidth = 14;
    constexpr double kBreath = 0.7;
    Object& glow = hole.Add("Glow");
    glow.GetTransform().Stretch(-kWidth, -kWidth, -kWidth, -kWidth);
    Fade(ui::AddSlab(glow, ui::Flat(ui::color::sun, 48 + kWidth)), 0.5f, kBreath).SetEase(Ease::InOutSine).Swing();
    return glow;
}

Object& AddDark(Object& parent, float alpha) {
    Object& shade = parent.Add("Dark");
    shade.GetTransform().SetSize({8000, 8000});
    Picture& dark = shade.Add<Picture>();
    dark.SetColor(ui::color::dusk.WithAlpha(alpha));
    dark.touchable = false;
    return shade;
}

}  // namespace shell
