#include "games/english/sound/SfxService.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Speaker.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace english {
using namespace engine;

void SfxService::PlaySfxBank(const std::string& bankName, const std::string& mixerGroup, bool loop) {
    const auto bank = soundBanks.find(bankName);
    if (bank == soundBanks.end() || bank->second.empty())
        return foundation::Logger::Log(this, "Bank or clip not found.");
    const std::string& sound = foundation::Extensions::GetRandom(bank->second, GetWorld().random);
    PlaySfxClip(GetWorld().System<Sounds>().Get(sound), mixerGroup, loop);
}

double SfxService::PlaySfxClip(std::shared_ptr<const SoundClip> clip, const std::string& mixerGroup, bool loop) {
    if (!clip || sfxCallers.empty()) return 0;
    const double seconds = clip->Seconds();
    Speaker& speaker = *sfxCallers[sourceIndex_];
    sourceIndex_ = (sourceIndex_ + 1) % sfxCallers.size();
    speaker.Stop();
    speaker.SetLoop(loop);
    speaker.SetGroup(GetWorld().System<SoundBoard>().Group(mixerGroup));
    speaker.SetClip(std::move(clip));
    speaker.Play();
    return seconds;
}

void SfxService::StopSfx(const std::string& mixerGroup) {
    const auto group = GetWorld().System<SoundBoard>().Group(mixerGroup);
    for (const auto& speaker : sfxCallers)
        if (speaker->Group() == group) speaker->Stop();
}

void SfxService::StopAllSfx() {
    for (const auto& speaker : sfxCallers) speaker->Stop();
}

SfxService& AddSfxService(Object& sounds) {
    constexpr int kSpeakers = 8;
    SfxService& service = sounds.Add<SfxService>();
    for (int i = 0; i < kSpeakers; ++i) service.sfxCallers.push_back(sounds.Add("Effect").Add<Speaker>());
    service.soundBanks = {{"CatHint", {"english/cat-welcome"}},
                          {"HintClick", {"english/hint"}},
                          {"CardReveal", {"english/card-reveal"}},
                          {"CardFlip", {"english/card-flip"}},
                          {"NextButtonPress", {"english/next"}},
                          {"CatNotification", {"english/cat-explains"}},
                          {"SongSuccessCrowdLoop", {"english/crowd-glad"}},
                          {"SongFailureCrowdLoop", {"english/crowd-sorry"}},
                          {"CatCorrectAnswer", {"english/cat-right-1", "english/cat-right-2"}},
                          {"CatFOWrongAnswer", {"english/cat-missed"}},
                          {"SongCorrectAnswer", {"english/right-word"}},
                          {"SongWrongAnswer", {"english/wrong-word"}},
                          {"CatWrongAnswer", {"english/cat-wrong"}},
                          {"CorrectLetterPlacement", {"english/letter-right"}},
                          {"IncorrectLetterPlacement", {"english/letter-wrong"}},
                          {"PickUpLetter", {"english/letter-lift"}}};
    return service;
}

}  // namespace english
