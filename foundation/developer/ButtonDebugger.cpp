#include "foundation/developer/ButtonDebugger.h"

#include "engine/core/Object.h"
#include "foundation/log/Logger.h"

namespace foundation {

void ButtonDebugger::OnClick(const engine::Touch&) { Logger::Log(this, "[BUTTON] selected: " + GetObject().Name()); }

}  // namespace foundation
