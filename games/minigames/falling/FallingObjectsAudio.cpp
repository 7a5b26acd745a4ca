#include "games/minigames/falling/FallingObjectsAudio.h"

#include "engine/core/World.h"
#include "foundation/log/Logger.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"

namespace minigames::FallingObjects {
using namespace engine;
using foundation::Logger;

void FallingObjectsAudio::OnStart() { soundManager->OnTick.Add(*this, &FallingObjectsAudio::CountTick); }

void FallingObjectsAudio::PlayMusicA() {
    musicA->PlaySingleClip();
    SwitchSnapshot(musicA, "Music A");
}

void FallingObjectsAudio::PlayMusicB() {
    musicB->PlaySingleClip();
    SwitchSnapshot(musicB, "Music B");
}

void FallingObjectsAudio::SwitchSnapshot(const Slot& slot, const std::string& snapshot) {
    Logger::Log(this, slot->GetObject().Name() + "  " + snapshot);
    slot->SpecificSnapshot(snapshot);
}

void FallingObjectsAudio::BeginGame() {
    Welcome();
    index_ = 0;
}

void FallingObjectsAudio::CountTick() {
    if (index_ < 0 || ++index_ < numOfTicksBetweenAToB) return;
    index_ = -1;
    PlayMusicB();
}

void FallingObjectsAudio::Welcome() {
    crowdCheerBeginning->PlaySingleClip();
    announcer_Laugh_Game_Begin->PlaySingleClip();
}

void FallingObjectsAudio::PlayCorrect() {
    suctionRightObject->PlayOneShot();
    catcherSuccess->RandomAudioClip(catchCorrectName);
}

void FallingObjectsAudio::PlayWrong() {
    catcherFail->RandomAudioClip(catchWrongName);
    crowdLaugh->RandomAudioClip(crowdLaughName);
}

void FallingObjectsAudio::PlayTargetReached() { crowdCheerSuction->PlaySingleClip(); }

void FallingObjectsAudio::PlayEnd() {
    catcherEndGame->PlaySingleClip();
    crowdGameEnd->PlaySingleClip();
    musicEnding->PlaySingleClip();
    SwitchSnapshot(musicEnding, "Music Ending");
    StopRoutine(laughs_);
}

void FallingObjectsAudio::PlayRetry() {
    Welcome();
    PlayMusicB();
}

void FallingObjectsAudio::StartLaughing() {
    StopRoutine(laughs_);
    laughs_ = StartRoutine(LaughCycle());
}

Routine<> FallingObjectsAudio::LaughCycle() {
    for (;;) {
        co_await Seconds(GetWorld().random.Between(minRandomAnnouncerLaughTime, maxRandomAnnouncerLaughTime));
        Announcer_Laugh->RandomAudioClip(announcerLaughName);
        Logger::Log(this, "Random Laugh");
    }
}

}  // namespace minigames::FallingObjects
