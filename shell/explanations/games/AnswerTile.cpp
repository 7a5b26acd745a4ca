#include "shell/explanations/games/AnswerTile.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Group.h"
#include "engine/widgets/Button.h"
#include "shell/explanations/PictureGroup.h"
#include "ui/Burst.h"
#include "ui/Choices.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"
#include "ui/movements/AnimatedButton.h"

namespace shell {
using namespace engine;
namespace {

AnswerTile& Make(Object& parent, const std::string& name, Vec2 size) {
    Object& object = parent.Add(name);
    object.GetTransform().SetSize(size);
    object.Add<ui::Slab>();
    AnswerTile& tile = object.Add<AnswerTile>();
    tile.button = object.Add<Button>();
    object.Add<ui::AnimatedButton>();
    return tile;
}

}  // namespace

void AnswerTile::ShowRight(const std::string& burst) {
    GetObject().Get<ui::Slab>()->SetLook(ui::slab::chosenTile);
    tick->SetActive(true);
    PunchScale(GetObject(), {0.08f, 0.08f}, 0.5, {.vibrations = 4});
    ui::Burst(GetObject(), {.picture = burst});
    GetWorld().System<ui::SoundEffects>().Play("ui/success");
}

void AnswerTile::ShowWrong() {
    ui::ShakeHead(GetObject());
    StartRoutine(BePale());
}

Routine<> AnswerTile::BePale() {
    constexpr double kFade = 0.2;
    co_await Fade(*content, 0.3f, kFade);
    co_await Seconds(kWrongSeconds - 2 * kFade);
    Fade(*content, 1, kFade);
}

void AnswerTile::ShowSelected() {
    ui::SlabLook look = ui::slab::tile;
    look.ring = ui::color::grape;
    look.ringWidth = 10;
    GetObject().Get<ui::Slab>()->SetLook(look);
}

void AnswerTile::ShowPlain() {
    GetObject().Get<ui::Slab>()->SetLook(ui::slab::tile);
    tick->SetActive(false);
}

void AnswerTile::ShowPair(int pair) {
    static constexpr Color kColors[] = {ui::color::mint, ui::color::sky, ui::color::peach, ui::color::rose,
                                        ui::color::lilac};
    ui::SlabLook look = ui::slab::chosenTile;
    look.top = look.low = kColors[std::size_t(pair) % std::size(kColors)];
    look.edge = Lerp(look.low, ui::color::ink, 0.25f);
    GetObject().Get<ui::Slab>()->SetLook(look);
    tick->SetActive(true);
    GetWorld().System<ui::SoundEffects>().Play("ui/star");
}

AnswerTile& PictureAnswer(Object& parent, const backend::PictureRow& pictures, Vec2 size) {
    BuildScope building(parent.GetWorld());
    AnswerTile& tile = Make(parent, pictures.front(), size);
    tile.content = AddPictures(tile, pictures, {0, 8}, size * 0.78f).Add<Group>();
    tile.tick = ui::AddTick(tile);
    return tile;
}

AnswerTile& TextAnswer(Object& parent, const std::string& text, Vec2 size) {
    BuildScope building(parent.GetWorld());
    AnswerTile& tile = Make(parent, text, size);
    Label& label = ui::Text(tile, {.text = text,
                                   .size = 62,
                                   .font = ui::FontType::Bold,
                                   .align = TextAlign::Center,
                                   .wrap = false,
                                   .smallestSize = 40});
    label.GetTransform().Stretch(90, 14, 90, 4);
    tile.content = label.GetObject().Add<Group>();
    tile.tick = ui::AddTick(tile);
    return tile;
}

}  // namespace shell
