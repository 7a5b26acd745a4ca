#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/sound/SoundSource.h"

namespace tilematch {

/// Plays the short sounds of the game, as many at once as there are. Each keeps its own pitch.
class AudioController final : public engine::Component {
public:
    static constexpr char kTypeName[] = "tilematch::AudioController";

    /// Of the list "tiles".
    void PlaySound(const std::string& name, float volume = 1, float pitch = 1);
    /// The next match of a series sounds higher; after a pause they begin anew.
    void PlayMatch();
    /// A little higher or lower each time, so that it never tires.
    float AnyPitch() const;

private:
    static constexpr int kMatchSounds = 8;
    static constexpr double kSeriesPause = 4;  // seconds

    std::vector<std::unique_ptr<engine::SoundSource>> audioSourcesPool_;
    int series_ = 0;
    double lastMatch_ = -kSeriesPause;
};

}  // namespace tilematch
