#include "games/pipes_oneline/select/ProgressCard.h"

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/SoundEffects.h"
#include "ui/movements/AnimatedButton.h"

namespace pipes_oneline {
using namespace engine;

void ProgressCard::Show(int passed, int levels, const std::string& words) {
    bar->Set(levels > 0 ? float(passed) / float(levels) : 0, 0.5);
    told->SetText(words);
}

void ProgressCard::SetLocked(bool locked) {
    button->SetInteractable(!locked);
    lock->SetActive(locked);
}

Object& AddCardRow(Object& card) {
    Object& place = ui::AddRow(card, "Cards", 30);
    place.GetTransform().SetPosition({0, -60});
    return place;
}

ProgressCard& AddProgressCard(Object& row, const ProgressCardOptions& options) {
    constexpr Vec2 kSize{322, 560};
    Object& tile = row.Add(options.name);
    tile.GetTransform().SetSize(kSize);
    tile.Add<ui::Slab>().SetLook(ui::slab::tile);
    ProgressCard& card = tile.Add<ProgressCard>();
    card.button = tile.Add<Button>();
    card.button->onClick.Bind([&tile, options] {
        tile.GetWorld().System<ui::SoundEffects>().Play(options.sound);
        options.onClick();
    });
    tile.Add<ui::AnimatedButton>();
    ui::Picture(tile, options.picture, {.name = "Picture", .position = {0, 120}, .box = {240, 240}});
    ui::Text(tile, {.name = "Name",
                    .text = options.title,
                    .size = 52,
                    .font = ui::FontType::Bold,
                    .align = TextAlign::Center,
                    .wrap = false,
                    .smallestSize = 34})
        .GetTransform()
        .SetPosition({0, -60})
        .SetSize({kSize.x - 30, 76});
    card.bar = ui::Progress(tile, kSize.x - 90);
    card.bar->GetTransform().SetPosition({0, -145});
    card.told = ui::Text(tile, {.name = "Told",
                                .size = ui::size::small,
                                .font = ui::FontType::Bold,
                                .align = TextAlign::Center,
                                .wrap = false,
                                .direction = TextDirection::LeftToRight});
    card.told->GetTransform().SetPosition({0, -220}).SetSize({kSize.x - 40, 60});
    card.lock =
        ui::Picture(tile, "ui/lock", {.name = "Lock", .position = {100, 220}, .width = 72, .color = ui::color::ink})
            .GetObject();
    card.lock->SetActive(false);
    return card;
}

}  // namespace pipes_oneline
