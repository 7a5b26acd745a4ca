#include "games/minigames/assembly/DnD_CharacterController.h"

#include "engine/motion/Moves.h"

namespace minigames::DragAndDrop {

void DnD_CharacterController::OnCharacterClick() {
    isShown_ = !isShown_;
    textBox->SetBlocksTouches(isShown_);
    fade_.Stop();
    fade_ = engine::Fade(*textBox, isShown_ ? 1 : 0, 0.2);
}

}  // namespace minigames::DragAndDrop
