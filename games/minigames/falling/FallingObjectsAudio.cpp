#include "games/minigames/falling/FallingObjectsAudio.h"

#include "engine/core/World.h"
#include "foundation/log/Logger.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"
#include "games/minigames/common/Music.h"

namespace minigames::FallingObjects {
using namespace engine;
using foundation::Logger;

void FallingObjectsAudio::OnStart() { soundManager->OnTick.Add(*this, &FallingObjectsAudio::CountTick); }

void FallingObjectsAudio::PlayMusicA() { PlayMusic(this, *musicA, "Music A"); }
void FallingObjectsAudio::PlayMusicB() { PlayMusic(this, *musicB, "Music B"); }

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
    PlayMusic(this, *musicEnding, "Music Ending");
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
