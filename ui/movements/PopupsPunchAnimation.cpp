#include "ui/movements/PopupsPunchAnimation.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"

namespace ui {
using namespace engine;

void PopupsPunchAnimation::OnEnable() {
    GetTransform().SetScale(0.4f);
    movement_ = Sequence(*this)
                    .Append(Scale(GetObject(), 1.1f, 0.1).SetEase(Ease::InOutSine))
                    .Append(Scale(GetObject(), 1, 0.1));
}

}  // namespace ui
