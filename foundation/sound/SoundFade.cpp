#include "foundation/sound/SoundFade.h"

namespace foundation {

std::optional<float> SoundFade::VolumeAt(double seconds) {
    if (Over() || (seconds < start_ && !begun_)) return std::nullopt;
    begun_ = true;
    over_ = seconds < reached_ || seconds >= start_ + range_;
    reached_ = seconds;
    const float way = over_ ? 1.f : float((seconds - start_) / range_);
    return way_ == Way::In ? way : 1 - way;
}

}  // namespace foundation
