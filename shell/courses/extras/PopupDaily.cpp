#include "shell/courses/extras/PopupDaily.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/motion/ClipPlayer.h"

namespace shell {

void PopupDaily::OnCreate() {
    if (!instance_) instance_ = *this;
    if (!PopupAnimator) PopupAnimator = GetObject().Get<engine::ClipPlayer>();
}

void PopupDaily::Show() {
    if (!PopupAnimator || std::exchange(visible_, true)) return;
    PopupAnimator->SetTrigger("isOn");
}

void PopupDaily::Hide() {
    if (std::exchange(visible_, false)) PopupAnimator->SetTrigger("isOff");
}

void PopupDaily::UnActive() { GetObject().SetActive(false); }

}  // namespace shell
