#pragma once

#include <string>
#include <vector>

#include "engine/data/Folders.h"
#include "engine/sound/PlayedMicrophones.h"
#include "engine/sound/SoundClip.h"

namespace kivo {

/// What a microphone hears at 16,000 Hz, put together from the app's own sounds.
class Recording final {
public:
    static constexpr int rate = 16000;

    Recording& Pause(double seconds) {
        samples.resize(samples.size() + std::size_t(seconds * rate));
        return *this;
    }
    /// A sound of the app, such as "english-words/blue".
    Recording& Play(const std::string& name) {
        const auto file = engine::Folders::Find("").content / "sounds" / (name + ".ogg");
        for (const float sample : engine::Record(engine::SoundClip::Load(file), rate)) samples.push_back(sample);
        return *this;
    }
    /// Words of the English lessons, spoken one after the other.
    Recording& Say(const std::vector<std::string>& words) {
        for (const std::string& word : words) Play("english-words/" + word);
        return *this;
    }

    std::vector<float> samples;
};

}  // namespace kivo
