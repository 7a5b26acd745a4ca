#include "engine/sound/SoundGroup.h"

#include <algorithm>

#include "engine/math/Geometry.h"

namespace engine {

float SoundGroup::Gain(std::int64_t frame) const {
    return gain_ * SnapshotGain(frame) * (parent_ ? parent_->Gain(frame) : 1);
}

float SoundGroup::SnapshotGain(std::int64_t frame) const {
    const std::int64_t passed = std::max(std::int64_t(0), frame - fadeStart_);
    if (passed >= fadeFrames_) return snapshotTo_;
    return Lerp(snapshotFrom_, snapshotTo_, float(double(passed) / double(fadeFrames_)));
}

void SoundGroup::FadeSnapshot(float to, std::int64_t from, std::int64_t frames) {
    snapshotFrom_ = SnapshotGain(from);
    snapshotTo_ = to;
    fadeStart_ = from;
    fadeFrames_ = frames;
}

}  // namespace engine
