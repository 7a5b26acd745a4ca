#include "games/minigames/falling/scenes/SoundSlots.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"
#include "games/minigames/falling/FallingObjectsAudio.h"

namespace minigames::FallingObjects {
using namespace engine;
using foundation::SoundCaller;
namespace {

SoundCaller& AddSlot(Object& sounds, const char* name, const char* group) {
    Object& slot = sounds.Add(name);
    slot.Add<Speaker>().SetGroup(sounds.GetWorld().System<SoundBoard>().Group(group));
    return slot.Add<SoundCaller>();
}

SoundCaller& AddClip(Object& sounds, const char* name, const char* sound, const char* group = "effects") {
    SoundCaller& slot = AddSlot(sounds, name, group);
    slot.doSingleClip = true;
    slot.singleClip = sounds.GetWorld().System<Sounds>().Get(sound);
    return slot;
}

SoundCaller& AddLoop(Object& sounds, const char* name, const char* sound, const char* group) {
    SoundCaller& slot = AddClip(sounds, name, sound, group);
    slot.snapshotTransitionTime = 0.4;
    slot.GetObject().Get<Speaker>()->SetLoop(true);
    return slot;
}

SoundCaller& AddBank(Object& sounds, const char* name, std::initializer_list<const char*> clips) {
    SoundCaller& slot = AddSlot(sounds, name, "effects");
    slot.doSoundBank = true;
    foundation::SoundBank bank{.bankName = name};
    for (const char* clip : clips) bank.audioClips.push_back(sounds.GetWorld().System<Sounds>().Get(clip));
    slot.soundbanks = {bank};
    return slot;
}

void AddMusic(Object& sounds, FallingObjectsAudio& audio) {
    audio.musicA = AddLoop(sounds, "MusicA", "falling/music-intro", "circus-intro");
    audio.musicB = AddLoop(sounds, "MusicB", "falling/music-round", "circus-round");
    audio.musicEnding = AddClip(sounds, "MusicEnding", "falling/music-ending", "circus-end");
    audio.musicEnding->snapshotTransitionTime = 0.2;

    Object& clock = sounds.Add("MusicClock");
    clock.Add<Speaker>();
    auto& manager = clock.Add<foundation::SoundManager>();
    manager.bpm = 120;
    audio.soundManager = manager;
}

void AddCatcherSounds(Object& sounds, FallingObjectsAudio& audio) {
    audio.catcherSuccess =
        AddBank(sounds, "CatchCorrect", {"falling/correct-1", "falling/correct-2", "falling/correct-3"});
    audio.catcherFail = AddBank(sounds, "CatchWrong", {"falling/wrong-1", "falling/wrong-2"});
    audio.catcherEndGame = AddClip(sounds, "CatcherEndGame", "ui/success");
    audio.suctionRightObject = AddSlot(sounds, "Suction", "effects");
    audio.suctionRightObject->doOneShots = true;
    audio.suctionRightObject->oneShotClip = sounds.GetWorld().System<Sounds>().Get("falling/suction");
}

void AddCrowd(Object& sounds, FallingObjectsAudio& audio) {
    audio.crowdLaugh = AddBank(sounds, "CrowdLaugh", {"falling/crowd-laugh-1", "falling/crowd-laugh-2"});
    audio.crowdGameEnd = AddClip(sounds, "CrowdGameEnd", "falling/crowd-end");
    audio.crowdCheerSuction = AddClip(sounds, "CrowdCheerSuction", "falling/crowd-target");
    audio.crowdCheerBeginning = AddClip(sounds, "CrowdCheerBeginning", "falling/crowd-cheer");
    audio.CrowdAmb = AddLoop(sounds, "CrowdAmb", "falling/meadow", "effects");
    audio.CrowdAmb->playOnAwake = true;
}

void AddHost(Object& sounds, FallingObjectsAudio& audio) {
    audio.announcer_Locomotion = AddClip(sounds, "HostArrives", "falling/host-arrives");
    audio.announcer_Laugh_Main = AddClip(sounds, "HostLaugh", "falling/host-laugh");
    audio.announcer_Laugh_Game_Begin = AddClip(sounds, "HostLaughStart", "falling/host-laugh-start");
    audio.Announcer_Laugh = AddBank(sounds, "HostGiggle", {"falling/host-giggle-1", "falling/host-giggle-2"});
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
