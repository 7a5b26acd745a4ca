#pragma once

#include <string>
#include <vector>

namespace engine {
class Object;
}

namespace foundation {

class SoundCaller;

struct SoundSlotOptions {
    std::string name;               // empty: that of the sound
    std::string group = "effects";  // of the sound board
    bool loop = false;
    double snapshotTransitionTime = 0;  // seconds
};
// Each sound of a scene that a component names gets a player of its own, below `parent`:
//     audio.music = AddSoundSlot(sounds, "falling/music-round", {.group = "music", .loop = true});

/// For PlaySingleClip and PlayOneShot.
SoundCaller& AddSoundSlot(engine::Object& parent, const std::string& sound, const SoundSlotOptions& options = {});
/// Any of several: RandomAudioClip(name).
SoundCaller& AddSoundBank(engine::Object& parent, const std::string& name, const std::vector<std::string>& sounds,
                          const std::string& group = "effects");

}  // namespace foundation
