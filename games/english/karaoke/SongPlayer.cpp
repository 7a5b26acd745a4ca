#include "games/english/karaoke/SongPlayer.h"

#include "engine/motion/Moves.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"

namespace english {
using namespace engine;

void SongPlayer::SetNewClip(std::shared_ptr<const SoundClip> clip) {
    songSource->Stop();
    songSource->SetClip(std::move(clip));
}

void SongPlayer::Play(bool fade, double startTime) {
    if (startTime >= 0) {
        songSource->Stop();
        songSource->SetPosition(startTime);
    }
    fading_.Stop();
    songSource->SetVolume(fade ? 0.01f : 1);
    startTime >= 0 ? songSource->Play() : songSource->Resume();
    if (fade) fading_ = Change(*this, 0.01f, 1, 1, [this](float volume) { songSource->SetVolume(volume); });
}

void SongPlayer::Pause() { songSource->Pause(); }
void SongPlayer::StopAndRewind() { songSource->Stop(); }

Tween SongPlayer::TweenToEndOfSong() {
    return Change(*this, float(Time()), float(Length() - 1), 1.5, [this](float time) { songSource->SetPosition(time); })
        .SetEase(Ease::OutExpo);
}

bool SongPlayer::IsPlaying() const { return songSource->IsPlaying(); }
double SongPlayer::Time() const { return songSource->Position(); }
double SongPlayer::Length() const { return songSource->Clip() ? songSource->Clip()->Seconds() : 0; }

}  // namespace english
