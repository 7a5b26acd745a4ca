#pragma once

#include "engine/core/Routine.h"
#include "engine/touch/Handlers.h"

namespace engine {
class Group;
}

namespace ui {

/// Locks what has come up by itself for a moment, so that a tap that was meant for what was there before doesn't answer
/// it: StartRoutine(AnswerLater(group)).
engine::Routine<> AnswerLater(engine::Group& group, double seconds = engine::kUnseen);

}  // namespace ui
