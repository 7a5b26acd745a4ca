#include "foundation/sound/SoundSettings.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "foundation/sound/AppMuter.h"
#include "foundation/sound/SoundSettingsMixer.h"
#include "foundation/sound/SoundSettingsSave.h"

namespace foundation {
namespace {

engine::Object& MakeSettings(engine::Object& parent) {
    engine::Object& settings = parent.Add("SoundSettings");
    auto& board = parent.GetWorld().System<engine::SoundBoard>();
    SoundSettingsMixer& mixer = settings.Add<SoundSettingsMixer>();
    mixer.music = board.Group("music");
    mixer.sound = board.Group("effects");
    settings.Add<SoundSettingsSave>();
    settings.Add<AppMuter>();
    return settings;
}

}  // namespace

void AddSoundSettings(engine::Scene& scene) {
    scene.Add("SoundSettingsInit").Add<SoundSettingsInit>([](SoundSettingsInit& init) { init.prefab = MakeSettings; });
}

}  // namespace foundation
