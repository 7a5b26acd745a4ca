#include "ui/ButtonLook.h"

#include "engine/core/World.h"
#include "engine/draw/Pictures.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "ui/SoundEffects.h"

namespace ui {
using namespace engine;

void ButtonLook::OnCreate() {
    Pictures& pictures = GetWorld().System<Pictures>();
    raised_ = pictures.Get(frame);
    pushed_ = pictures.Get(frame + "-pressed");
    engine::Button& button = *GetObject().Get<engine::Button>();
    button.onStateChange.Add(*this, &ButtonLook::Show);
    if (!sound.empty()) button.onClick.Bind(*this, [this] { GetWorld().System<SoundEffects>().Play(sound); });
    Show(button.GetState());
}

void ButtonLook::Show(engine::Button::State state) {
    const bool pushed = state == engine::Button::State::Pressed;
    GetObject().Get<Picture>()->SetSprite(pushed ? pushed_ : raised_);
    GetObject().Get<Group>()->SetAlpha(state == engine::Button::State::Locked ? 0.45f : 1);
    if (content) content->margins.top = pushed ? 2 * travel : 0;  // it stands in the middle of what is left
}

}  // namespace ui
