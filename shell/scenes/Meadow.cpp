#include "shell/scenes/Meadow.h"

#include "engine/core/World.h"
#include "ui/Page.h"

namespace shell {

void Meadow::OnEnable() {
    const engine::BuildScope building(GetWorld());
    ui::Backdrop(GetObject(), landscape);
}

void Meadow::OnDisable() { GetObject().DestroyChildren(); }

}  // namespace shell
