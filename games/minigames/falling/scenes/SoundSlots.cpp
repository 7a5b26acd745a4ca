#include "games/minigames/falling/scenes/SoundSlots.h"

#include "engine/core/World.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundSlots.h"
#include "games/minigames/falling/FallingObjectsAudio.h"

namespace minigames::FallingObjects {
using namespace engine;
using foundation::AddSoundBank;
using foundation::AddSoundSlot;
using foundation::SoundCaller;
namespace {

void AddMusic(Object& sounds, FallingObjectsAudio& audio) {
    const auto add = [&sounds](const char* name, const char* sound, const char* group, bool loop) -> SoundCaller& {
        return AddSoundSlot(sounds, sound,
                            {.name = name, .group = group, .loop = loop, .snapshotTransitionTime = loop ? 0.4 : 0.2});
    };
    audio.musicA = add("MusicA", "falling/music-intro", "circus-intro", true);
    audio.musicB = add("MusicB", "falling/music-round", "circus-round", true);
    audio.musicEnding = add("MusicEnding", "falling/music-ending", "circus-end", false);

    Object& clock = sounds.Add("MusicClock");
    clock.Add<Speaker>();
    auto& manager = clock.Add<foundation::SoundManager>();
    manager.bpm = 120;
    audio.soundManager = manager;
}

void AddCatcherSounds(Object& sounds, FallingObjectsAudio& audio) {
    audio.catcherSuccess =
        AddSoundBank(sounds, "CatchCorrect", {"falling/correct-1", "falling/correct-2", "falling/correct-3"});
    audio.catcherFail = AddSoundBank(sounds, "CatchWrong", {"falling/wrong-1", "falling/wrong-2"});
    audio.catcherEndGame = AddSoundSlot(sounds, "falling/time-over");
    audio.suctionRightObject = AddSoundSlot(sounds, "falling/suction");
}

void AddCrowd(Object& sounds, FallingObjectsAudio& audio) {
    audio.crowdLaugh = AddSoundBank(sounds, "CrowdLaugh", {"falling/crowd-laugh-1", "falling/crowd-laugh-2"});
    audio.crowdGameEnd = AddSoundSlot(sounds, "falling/crowd-end");
    audio.crowdCheerSuction = AddSoundSlot(sounds, "falling/crowd-target");
    audio.crowdCheerBeginning = AddSoundSlot(sounds, "falling/crowd-cheer");
    audio.CrowdAmb = AddSoundSlot(sounds, "falling/meadow", {.loop = true});
    audio.CrowdAmb->playOnAwake = true;
}

void AddHost(Object& sounds, FallingObjectsAudio& audio) {
    audio.announcer_Locomotion = AddSoundSlot(sounds, "falling/host-arrives");
    audio.announcer_Laugh_Main = AddSoundSlot(sounds, "falling/host-laugh");
    audio.announcer_Laugh_Game_Begin = AddSoundSlot(sounds, "falling/host-laugh-start");
    audio.Announcer_Laugh = AddSoundBank(sounds, "HostGiggle", {"falling/host-giggle-1", "falling/host-giggle-2"});
}

}  // namespace

FallingObjectsAudio& AddSounds(Scene& scene) {
    Object& sounds = scene.Add("Sounds");
    auto& audio = sounds.Add<FallingObjectsAudio>();
    AddMusic(sounds, audio);
    AddCatcherSounds(sounds, audio);
    AddCrowd(sounds, audio);
    AddHost(sounds, audio);
    audio.catchCorrectName = "CatchCorrect";
    audio.catchWrongName = "CatchWrong";
    audio.crowdLaughName = "CrowdLaugh";
    audio.announcerLaughName = "HostGiggle";
    return audio;
}

}  // namespace minigames::FallingObjects
