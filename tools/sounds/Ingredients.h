#pragma once

#include <span>
#include <string>

#include "engine/sound/SoundFrame.h"
#include "tools/sounds/Recipe.h"

namespace tools {

/// Plays what a sound font lacks: "tone", a soft whistle; "noise", a breath of air around its note; "bubble", which
/// slips upwards; "pop", which falls. All can slide from one note to another.
class Ingredients final {
public:
    bool Has(const std::string& name) const;
    /// Adds a part to a sound.
    void Play(const Part& part, double secondsPerBeat, std::span<engine::SoundFrame> sound) const;
};

}  // namespace tools
