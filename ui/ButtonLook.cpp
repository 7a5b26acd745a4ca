#include "ui/ButtonLook.h"

#include "engine/core/World.h"
#include "ui/SoundEffects.h"

namespace ui {
using namespace engine;

void ButtonLook::OnCreate() {
    engine::Button& button = *GetObject().Get<engine::Button>();
    button.onStateChange.Add(*this, [this](engine::Button::State) { Show(); });
    if (!sound.empty()) button.onClick.Bind(*this, [this] { GetWorld().System<SoundEffects>().Play(sound); });
    Show();
}

void ButtonLook::SetTone(const Tone& tone) {
    tone_ = tone;
    Show();
}

void ButtonLook::Show() {
    const engine::Button::State state = GetObject().Get<engine::Button>()->GetState();
    const bool pushed = state == engine::Button::State::Pressed;
    const bool seen = tone_.top.a > 0;  // some are only a sign
    const Tone& now = seen && state == engine::Button::State::Locked ? tone::off : tone_;
    const bool bright = now != tone::plain && now != tone::off;
    face->SetLook({.top = now.top,
                   .low = now.low,
                   .edge = now.lip,
                   .lip = lip,
                   .radius = radius,
                   .shadow = seen ? 0.2f : 0,
                   .shines = seen && bright && radius * 2 < GetTransform().Size().x});
    face->SetSunk(pushed);
    content->margins.top = pushed ? lip : 0;
    content->margins.bottom = pushed ? 0 : lip;
    for (const auto& sign : signs) sign->SetColor(now.ink);
}

}  // namespace ui
