#include "ui/movements/PopupsCloseAnimation.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Graphic.h"

namespace ui {
using namespace engine;

Tween PopupsCloseAnimation::StartAnimation(std::function<void()> onDone) {
    Sequence closing(*this);
    closing.Append(Scale(*popupContent, 1.1f, 0.1)).Append(Scale(*popupContent, 0, popupCloseTime));
    if (onDone) closing.Call(std::move(onDone));
    if (backgroundImage) closing.Insert(0, Fade(*backgroundImage, 0, backgroundFadeTime));
    return closing;
}

}  // namespace ui
