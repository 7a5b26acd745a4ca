#include "games/english/flow/MinigameServices.h"

#include "engine/core/World.h"
#include "engine/data/Text.h"
#include "engine/sound/SoundBoard.h"
#include "foundation/log/Logger.h"
#include "games/english/sound/AudioDownloader.h"
#include "games/english/sound/CatMusic.h"
#include "games/english/sound/SfxService.h"

namespace english {
using namespace engine;
namespace {

constexpr const char* kWords = "VO Words";  // on the sound board

}  // namespace

void MinigameServices::OnCreate() { vocabulary_ = VocabularyResource::Load(GetWorld()); }

void MinigameServices::ToggleMusicMode(bool song, double transitionTime) {
    if (inSong_ == song) return;
    inSong_ = song;
    GetWorld().System<SoundBoard>().ShowSnapshot(song ? "Word Pause" : "MainMusic_01", transitionTime);
}

void MinigameServices::TryPlayWordAudio(const std::string& word) {
    StopRoutine(saying_);
    sfx->StopSfx(kWords);
    saying_ = StartRoutine(PlayWord(LowerCase(word)));
}

Routine<> MinigameServices::PlayWord(std::string word) {
    const AudioDownloader::Clip clip = co_await audioDownloader->GetWord(word);
    if (clip)
        sfx->PlaySfxClip(clip, kWords);
    else
        foundation::Logger::Log(this, "No audio clip for selected word.");
}

MinigameServices& AddServices(Scene& scene) {
    Object& object = scene.Add("Services");
    MinigameServices& services = object.Add<MinigameServices>();
    services.audioDownloader = object.Add<AudioDownloader>();
    services.sfx = AddSfxService(object);
    services.music = AddCatMusic(object);
    return services;
}

}  // namespace english
