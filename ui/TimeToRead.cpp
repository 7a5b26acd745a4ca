#include "ui/TimeToRead.h"

#include "engine/core/Object.h"
#include "engine/widgets/Toggle.h"

namespace ui {
using namespace engine;

Routine<> TimeToRead(Ref<const Object> note, double seconds) {
    co_await Seconds(seconds);
    if (!note) co_return;
    const Ref<const Toggle> reader = note->GetInChildren<Toggle>();
    co_await Until([reader] { return !reader || !reader->On(); });
}

}  // namespace ui
