#include "games/pipes_oneline/pipes/Pipe.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Picture.h"

namespace Pipes {
using namespace engine;

void Pipe::Turn() {
    constexpr float kClickScale = 1.3f;
    constexpr double kTurn = 0.25;
    GetObject().MoveToFront();
    turn_.Stop();
    turn_ = Spin(*this, float(-90 * ++quarters_), kTurn).SetEase(Ease::OutBack);
    grow_.Stop();
    GetTransform().SetScale(kClickScale);
    grow_ = Scale(*this, 1, kTurn);
}

void Pipe::SetFilled(bool isFilled, double delay) {
    if (isFilled_ == isFilled || !connectSprite) return;
    isFilled_ = isFilled;
    fill_.Stop();
    fill_ = Fade(*connectSprite, isFilled ? 1 : 0, 0.12).SetDelay(delay);
}

Pipe& AddPipe(Object& parent, const std::string& picture, Vec2 place, float width) {
    Object& object = ui::Picture(parent, picture, {.name = "Pipe", .position = place, .width = width});
    Pipe& pipe = object.Add<Pipe>();
    pipe.connectSprite = ui::Picture(object, picture + "-full", {.width = width, .color = {1, 1, 1, 0}});
    return pipe;
}

}  // namespace Pipes
