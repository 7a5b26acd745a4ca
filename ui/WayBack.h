#pragma once

#include <vector>

#include "engine/widgets/Button.h"

namespace ui {

/// Whether a finger could press it: no popup or cover lies in front.
bool IsInReach(const engine::Button& button);

/// Lets a phone's own way back, the key Escape, press the button that leads back: of all, the one in reach.
void PressOnBack(engine::Button& button);

}  // namespace ui
