#include "games/pipes_oneline/pipes/Options.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "games/pipes_oneline/pipes/AudioClips.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Fields.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace Pipes {
using namespace engine;

void Options::OnStart() {
    musicSlider->SetSilently(audio->MusicValue());
    sfxSlider->SetSilently(audio->SFXValue());
    musicSlider->onChange.Add(*audio, &AudioClips::SetMusicValue);
    sfxSlider->onChange.Add(*audio, &AudioClips::SetSFXValue);
}

ui::Popup& AddOptions(Object& page, AudioClips& audio) {
    ui::Popup& popup = ui::MakePopup(page, {.name = "Options", .title = "Pipes.Sounds"});
    Options& options = popup.sheet->Add<Options>();
    options.audio = audio;
    const auto addSlider = [&popup](const char* name, const char* icon) -> Slider& {
        Row& row = ui::AddRow(*popup.sheet, std::string(name) + "Row", 44);
        ui::Picture(row, icon, {.box = {84, 84}, .color = ui::color::grape});
        return ui::Slider(row, {.name = name, .width = 560});
    };
    options.musicSlider = addSlider("Music", "ui/music");
    options.sfxSlider = addSlider("SFX", "ui/speaker");
    shell::AddPlayOnButton(*popup.sheet, popup, "CloseOptions");
    return popup;
}

}  // namespace Pipes
