#include "ui/movements/AnimatedButton.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"

namespace ui {
using namespace engine;

Tween AnimatedButton::PressStart() {
    return Scale(*rect, startingSize_ * parameters.InwardShrink, parameters.InwardTime);
}

Tween AnimatedButton::PressFail() { return Scale(*rect, startingSize_, parameters.FailReturnTime); }

Tween AnimatedButton::PressComplete() {
    Sequence sequence(*this);
    sequence.Append(Scale(*rect, startingSize_, 0.05));
    if (parameters.AnimateComplete)
        sequence.Append(PunchScale(*rect, startingSize_ * parameters.CompletePunch, parameters.CompleteTime,
                                   {parameters.CompleteVibrato}));
    return sequence;
}

}  // namespace ui
