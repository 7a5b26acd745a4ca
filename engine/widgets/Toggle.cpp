#include "engine/widgets/Toggle.h"

namespace engine {

void Toggle::Set(bool on) {
    if (on == on_) return;
    SetSilently(on);
    onChange.Raise(on);
}

void Toggle::SetSilently(bool on) {
    if (on == on_) return;
    on_ = on;
    onShow.Raise(on);
}

}  // namespace engine
