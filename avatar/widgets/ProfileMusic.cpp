#include "avatar/widgets/ProfileMusic.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Speaker.h"

namespace avatar {
using namespace engine;
namespace {

constexpr double kFade = 0.8, kSoon = 0.05;  // seconds

}  // namespace

void ProfileMusic::OnCreate() {
    const auto add = [this](const std::string& name, const char* group) -> Speaker& {
        return GetObject().Add(name).Add<Speaker>().SetSound("profile/" + name, group);
    };
    tune_ = add("profile", "music");
    dressing_ = add("dressing", "dressing");
    tune_->SetVolume(0);
}

/// Both begin at the same moment and go on together, so that they are always in step.
void ProfileMusic::ToggleBGM(bool on) {
    if (std::exchange(on_, on) == on) return;
    FadeTo(on ? 1 : 0);
    if (!on) return;
    LetDressingBeHeard(GetWorld(), false);
    const double begin = GetWorld().System<SoundMixer>().DeviceTime() + kSoon;
    for (const Ref<Speaker>& speaker : {tune_, dressing_}) {
        speaker->SetLoop(true);
        speaker->PlayAt(begin);
    }
}

void ProfileMusic::FadeTo(float volume) {
    fade_.Stop();
    fade_ = Change(*this, tune_->Volume(), volume, kFade, [this](float now) {
        tune_->SetVolume(now);
        dressing_->SetVolume(now);
        if (now > 0 || on_) return;
        tune_->Stop();
        dressing_->Stop();
    });
}

void LetDressingBeHeard(World& world, bool heard) {
    world.System<SoundBoard>().ShowSnapshot(heard ? "wardrobe" : "profile", kFade);
}

}  // namespace avatar
