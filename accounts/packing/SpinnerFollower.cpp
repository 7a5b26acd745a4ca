#include "accounts/packing/SpinnerFollower.h"

#include <cmath>
#include <numbers>

#include "engine/core/World.h"
#include "ui/Palette.h"
#include "ui/Picture.h"

namespace accounts {
using namespace engine;

void SpinnerFollower::OnEnable() {
    positionHistory_.clear();
    elapsedTime_ = 0;
    for (const auto& dot : dots) dot->SetAlpha(0);
}

void SpinnerFollower::OnUpdate() {
    elapsedTime_ += GetWorld().clock.delta;
    const double angle = elapsedTime_ * speed * std::numbers::pi / 180;
    positionHistory_.push_front(Vec2{float(std::cos(angle)), float(std::sin(angle))} * radius);
    if (positionHistory_.size() > frameDelay * dots.size()) positionHistory_.pop_back();

    const float fade = float(std::min(1., elapsedTime_ / fadeInDuration));
    for (std::size_t i = 0; i < dots.size() && frameDelay * i < positionHistory_.size(); ++i) {
        dots[i]->GetTransform().SetPosition(positionHistory_[frameDelay * i]);
        dots[i]->SetAlpha(fade * PalenessOf(i));
    }
}

float SpinnerFollower::PalenessOf(std::size_t dot) const {
    const std::size_t full = dots.size() * 4 / 5, pale = dots.size() - full;
    if (dot < full) return 1;
    return pale < 2 ? minAlpha : Lerp(1, minAlpha, float(dot - full) / float(pale - 1));
}

SpinnerFollower& AddSpinner(Object& parent, float size) {
    const BuildScope building(parent.GetWorld());
    Object& object = parent.Add("Spinner");
    object.GetTransform().SetSize({size, size});
    auto& spinner = object.Add<SpinnerFollower>();
    spinner.radius = size * 0.4f;
    spinner.speed = 270;
    for (int i = 0; i < 10; ++i)
        spinner.dots.push_back(
            ui::Picture(object, "ui/circle",
                        {.name = "Dot", .width = size * (0.2f - 0.012f * float(i)), .color = ui::color::grape}));
    return spinner;
}

}  // namespace accounts
