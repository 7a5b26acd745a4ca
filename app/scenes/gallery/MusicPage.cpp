#include <vector>

#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Picture.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/LobbySoundsController.h"
#include "foundation/sound/MuteButtonHandler.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundSettingsButtonVisuals.h"
#include "foundation/sound/SoundSettingsPanel.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Panels.h"

namespace app {
using namespace engine;
using foundation::SoundCaller;
using foundation::SoundManager;
namespace {

/// One lamp for each beat of a measure. While they are seen, each beat is heard as well.
class BeatLamps final : public Component {
public:
    std::vector<Ref<Picture>> lamps;
    bool ticks = true;

    void SetTicks(bool on) {
        ticks = on;
        Speaker& tick = *clock_->GetObject().Get<Speaker>();
        tick.SetVolume(ticks && ActiveAndEnabled() ? 1 : 0);
    }

private:
    void OnCreate() override {
        clock_ = GetWorld().Find<SoundManager>();
        clock_->OnTick.Add(*this, &BeatLamps::Show);
        Show();
    }
    void OnEnable() override { SetTicks(ticks); }
    void OnDisable() override {
        if (clock_) SetTicks(ticks);
    }
    void Show() {
        for (std::size_t i = 0; i < lamps.size(); ++i) {
            const bool lit = int(i) + 1 == clock_->currentTick;
            lamps[i]->SetColor(!lit ? ui::color::lilac : i == 0 ? ui::color::coral : ui::color::grape);
            if (lit && ActiveAndEnabled()) PunchScale(*lamps[i], {0.25f, 0.25f}, 0.3, {.vibrations = 2});
        }
    }

    Ref<SoundManager> clock_;
};

BeatLamps& AddLamps(Object& card) {
    Row& row = ui::AddRow(card, "Beat", 50);
    BeatLamps& beat = row.GetObject().Add<BeatLamps>();
    for (int i = 0; i < 4; ++i) {
        Object& lamp = AddPicture(row, "ui/circle", 90);
        beat.lamps.push_back(lamp.Get<Picture>());
    }
    return beat;
}

/// Changes the music, and plays a sound with the next beat.
SoundCaller& AddCaller(Object& card) {
    card.Add<Speaker>().SetSound("ui/success");
    SoundCaller& caller = card.Add<SoundCaller>();
    caller.snapshotTransitionTime = 0.8;
    caller.stingerClip = card.GetWorld().System<Sounds>().Get("ui/success");
    return caller;
}

void AddMusic(Object& page) {
    Column& card = AddCard(page, "Music");
    BeatLamps& beat = AddLamps(card);
    SoundCaller& caller = AddCaller(card);
    Row& lively = ui::ListRow(card, {.name = "LivelyRow", .icon = "gallery/rocket", .text = "Gallery.Lively"});
    ui::Toggle(lively,
               {.name = "Lively", .onChange = [&caller](bool on) { caller.SpecificSnapshot(on ? "lively" : "calm"); }});
    Row& tick = ui::ListRow(card, {.name = "TickRow", .icon = "gallery/ball", .text = "Gallery.Tick"});
    ui::Toggle(tick, {.name = "Tick", .on = true, .onChange = [&beat](bool on) { beat.SetTicks(on); }});
    ui::SmallButton(
        card, {.name = "OnTheBeat", .text = "Gallery.OnTheBeat", .icon = "ui/music", .sound = "", .onClick = [&caller] {
                   caller.PlayStinger();
               }});
}

void AddSettings(Object& page) {
    Column& card = AddCard(page, "Settings");
    auto& settings = card.GetObject().Add<foundation::SoundSettingsPanel>();
    Row& music = ui::ListRow(card, {.name = "MusicRow", .icon = "gallery/balloon", .text = "Gallery.Music"});
    settings.musicToggle = ui::Toggle(music, {.name = "MusicOn", .on = true});
    Row& effects = ui::ListRow(card, {.name = "SoundRow", .icon = "gallery/star", .text = "Gallery.Sounds"});
    settings.soundToggle = ui::Toggle(effects, {.name = "SoundOn", .on = true});

    Row& row = ui::AddRow(card, "Hub", 24);
    engine::Button& mute = ui::IconButton(row, {.name = "Mute", .icon = "ui/speaker", .tone = ui::tone::stop});
    auto& muting = mute.GetObject().Add<foundation::MuteButtonHandler>();
    muting.thisButton = mute;
    muting.image = mute.GetObject().FindBelow("Icon", true)->Get<Picture>();
    const struct {
        const char *picture, *sound;
    } sounds[]{{"gallery/key", "DoorEnter"}, {"gallery/book", "FlipForward"}, {"gallery/trophy", "LessonDone"}};
    for (const auto& [picture, sound] : sounds)
        ui::IconButton(
            row,
            {.name = sound, .icon = picture, .tone = {ui::color::paper, Color()}, .sound = "", .onClick = [id = sound] {
                 foundation::LobbySoundsController::Instance()->PlaySound(id);
             }});
}

}  // namespace

void AddMusicPage(Object& page) {
    AddMusic(page);
    AddSettings(page);
}

}  // namespace app
