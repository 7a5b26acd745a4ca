#pragma once

#include "engine/core/Component.h"

namespace foundation {

/// A metronome that shows whether sound comes in time: its clicks are made of bare samples and follow the clock of the
/// sound itself, however slow the frames are. It plays through the Speaker on its object, as long as that is shown.
class AudioSettingsDSPTime final : public engine::Component {
public:
    static constexpr char kTypeName[] = "foundation::AudioSettingsDSPTime";

    double bpm = 140;                      // quarter notes a minute
    int signatureHi = 4, signatureLo = 4;  // beats in a bar, and which note lasts a beat

private:
    void OnEnable() override { StartRoutine(Tick()); }
    engine::Routine<> Tick();
};

}  // namespace foundation
