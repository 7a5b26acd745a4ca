#pragma once

#include <algorithm>
#include <cmath>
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
    /// A sound of the app, such as "english-words/blue", without the silence around it.
    Recording& Play(const std::string& name) {
        const auto file = engine::Folders::Find("").content / "sounds" / (name + ".ogg");
        const std::vector<float> sound = engine::Record(engine::SoundClip::Load(file), rate);
        const auto isHeard = [](float sample) { return std::abs(sample) > .01f; };
        const auto begin = std::ranges::find_if(sound, isHeard);
        const auto end = std::find_if(sound.rbegin(), sound.rend(), isHeard).base();
        if (begin < end) samples.insert(samples.end(), begin, end);
        return *this;
    }
    /// Words of the English lessons, spoken one after the other.
    Recording& Say(const std::vector<std::string>& words) {
        for (const std::string& word : words) Play("english-words/" + word).Pause(.05);
        return *this;
    }

    std::vector<float> samples;
};

}  // namespace kivo
