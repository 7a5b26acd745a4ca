#include "games/minigames/timeline/Timeline_PrefabBehaviour.h"

#include "engine/core/Object.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "ui/Labels.h"

namespace minigames::Timeline {
using namespace engine;

void Timeline_PrefabBehaviour::Show(const std::string& text, const std::string& sprite) {
    text_ = text;
    ui::SetText(*label, text);
    picture->SetSprite(sprite);
}

void Timeline_PrefabBehaviour::Lift() {
    StopTweens(*this);
    GetObject().MoveToFront();
    GetTransform().SetRotation(4);
    Scale(*this, 1.05f, 0.12);
}

void Timeline_PrefabBehaviour::GoBack() {
    GetTransform().SetRotation(0);
    Glide(startPosition, kSmall);
}

void Timeline_PrefabBehaviour::HangOn(Vec2 place) {
    Glide(place, 1);
    GetTransform().SetRotation(-3);
    Turn(*this, 3, 0.3).SetEase(Ease::InOutSine).Then([this] { Turn(*this, 0, 0.3).SetEase(Ease::OutBack); });
}

Tween Timeline_PrefabBehaviour::Glide(Vec2 place, float scale) {
    StopTweens(*this);
    Scale(*this, scale, 1 / lerpSpeed);
    return Move(*this, place, 1 / lerpSpeed);
}

}  // namespace minigames::Timeline
