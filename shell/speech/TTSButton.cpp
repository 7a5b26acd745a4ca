#include "shell/speech/TTSButton.h"

#include "backend/requests/RequestCaller.h"
#include "backend/speech/TTSController.h"
#include "backend/speech/TTSInitializer.h"
#include "engine/core/World.h"
#include "engine/draw/Markup.h"
#include "engine/show/Label.h"
#include "engine/widgets/Toggle.h"
#include "foundation/settings/GlobalSettings.h"
#include "ui/ButtonLook.h"
#include "ui/Buttons.h"

namespace shell {

void TTSButton::OnStart() {
    toggle_ = GetObject().Get<engine::Toggle>();
    toggle_->onChange.Add(*this, &TTSButton::OnToggle);
    if (!foundation::GlobalSettings::Current().enableTTS) GetObject().SetActive(false);
}

/// Nobody could end a speech whose button is gone.
void TTSButton::OnDisable() {
    if (std::exchange(isReading_, false)) backend::TTSController::CancelTextToSpeech();
}

void TTSButton::OnToggle(bool on) {
    isReading_ = on;
    if (!on) return backend::TTSController::CancelTextToSpeech();
    const std::string text = input->Style().markup ? engine::ParseMarkup(input->Text()).plain : input->Text();
    backend::TTSController::CallTextToSpeech(text, engine::WhileAlive(*this, [this] {
                                                 isReading_ = false;
                                                 toggle_->SetSilently(false);
                                             }));
}

engine::Toggle& AddTTSButton(engine::Object& parent, engine::Label& text) {
    engine::BuildScope building(parent.GetWorld());
    engine::Object& button = ui::IconButton(parent, {.name = "ReadAloud", .icon = "ui/speaker"}).GetObject();
    engine::Toggle& toggle = button.Add<engine::Toggle>();
    ui::ButtonLook& look = *button.Get<ui::ButtonLook>();
    toggle.onShow.Add(look, [&look](bool on) { look.SetTone(on ? ui::tone::go : ui::tone::main); });
    button.Add<TTSButton>().input = text;
    if (backend::RequestCaller::Instance()) button.Add<backend::TTSInitializer>().controller = backend::MakeSpeech;
    return toggle;
}

}  // namespace shell
