#include "foundation/sound/MixerGroupsControl.h"

#include <cmath>

#include "engine/sound/SoundBoard.h"

namespace foundation {

float PartOf(float value, float whole) { return whole == 0 ? 0 : value / whole; }

void MixerGroupsControl::SetMixerValue(float fraction, bool invert) const {
    const auto [first, last] = parameterMinMaxSlider;
    const float value = first + std::abs(last - first) * fraction;
    SetLevel(invert ? last - value : value);
}

void MixerGroupsControl::SetMixerVolume(float fraction) const {
    SetLevel(fraction > 0 ? 20 * std::log10(fraction) : engine::SoundBoard::silence);
}

void MixerGroupsControl::SetLevel(float decibels) const {
    if (mixerGroup) mixerGroup->Board().SetLevel(exposeParameterName, decibels);
}

void MixerCoupleControl::FadeMid(float min, float max, float value) const {
    const float middle = (min + max) / 2;
    if (value == middle) return;
    group1.SetMixerValue(value > middle ? PartOf(value, max) : 0);
    group2.SetMixerValue(value > middle ? 0 : PartOf(value, middle));
}

void MixerCoupleControl::FadeFull(float max, float value) const {
    group1.SetMixerValue(PartOf(value, max));
    const auto [first, last] = group2.parameterMinMaxSlider;
    group2.SetLevel(first + last - PartOf(value, max) * std::abs(last - first));
}

}  // namespace foundation
