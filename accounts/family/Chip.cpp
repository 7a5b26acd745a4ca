#include "accounts/family/Chip.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "ui/Labels.h"
#include "ui/SelectableElementBase.h"

namespace accounts {
using namespace engine;

ui::SelectableElementBase& AddChip(Object& parent, const std::string& name, const std::string& text, Vec2 size) {
    BuildScope building(parent.GetWorld());
    Object& chip = parent.Add(name);
    chip.GetTransform().SetSize(size);
    ui::Slab& face = chip.Add<ui::Slab>();
    ui::Text(chip, {.text = text,
                    .size = ui::size::small,
                    .font = ui::FontType::Bold,
                    .align = TextAlign::Center,
                    .wrap = false,
                    .smallestSize = 26})
        .GetTransform()
        .Stretch(14, 6, 14, 0);
    const auto show = [&face](bool chosen) {
        ui::SlabLook look = chosen ? ui::slab::chosenTile : ui::slab::tile;
        look.radius = 36;
        look.lip = look.ringWidth = 6;
        face.SetLook(look);
    };
    show(false);
    auto& choice = chip.Add<ui::SelectableElementBase>();
    choice.selectButton = chip.Add<Button>();
    choice.OnSelect.Bind([show] { show(true); });
    choice.OnUnselect.Bind([show] { show(false); });
    return choice;
}

}  // namespace accounts
