#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Label.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/LanguageText.h"
#include "ui/Panels.h"
#include "ui/SoundEffects.h"
#include "ui/movements/TweenAnimationsUI.h"

namespace app {
using namespace engine;
using Tweens = ui::TweenAnimationsUI;
namespace {

constexpr Vec2 kGift{200, 200}, kInside{190, 0}, kOutside{620, 0};

/// Things come on a little stage and leave it.
void AddStage(Object& page) {
    Column& card = AddCard(page, "Stage");
    Object& stage = card.GetObject().Add("Floor");
    stage.GetTransform().SetSize({810, 330});
    stage.Add<ui::Slab>().SetLook(ui::slab::row);
    stage.Add<Mask>();
    Object& gift = AddPicture(stage, "gallery/gift", kGift.x);
    gift.GetTransform().SetPosition({-190, 0});
    Object& owl = AddPicture(stage, "gallery/owl", 200);
    owl.GetTransform().SetPosition(kInside);

    Row& row = ui::AddRow(card, "Ways");
    ui::SmallButton(row, {.name = "Pop", .text = "Gallery.Pop", .onClick = [&gift] {
                              if (gift.GetTransform().Size() == Vec2{})
                                  Tweens::RectTransformPopIn(gift, kGift, 0.5);
                              else
                                  Tweens::RectTransformPopOut(gift, 0.5);
                          }});
    ui::SmallButton(row, {.name = "Fly", .text = "Gallery.Fly", .tone = ui::tone::calm, .onClick = [&owl] {
                              if (owl.GetTransform().Position().x > kInside.x + 200)
                                  Tweens::RectTransformSlideToPosition(owl, kInside, 0.6);
                              else
                                  Tweens::RectTransformSlideOutOfPosition(owl, kOutside, 0.8);
                          }});
    ui::SmallButton(row,
                    {.name = "Dance", .text = "Gallery.Dance", .tone = ui::tone::sun, .onClick = [&stage, &gift, &owl] {
                         const auto applaud = [&stage] { stage.GetWorld().System<ui::SoundEffects>().Play("ui/star"); };
                         Tweens::StartAsyncSequence(stage, 0.1, applaud,
                                                    {PunchRotation(gift, 25, 0.6), PunchRotation(owl, 25, 0.6)});
                     }});
}

void AddNumbers(Object& page) {
    Column& card = AddCard(page, "Numbers");
    Row& line = ui::AddRow(card, "Line");
    line.spacing = 60;
    Label& level = ui::Text(line, {.name = "Level",
                                   .text = "4",
                                   .size = 130,
                                   .font = ui::FontType::Black,
                                   .color = ui::color::grape,
                                   .wrap = false});
    Label& part = ui::Text(line, {.name = "Part",
                                  .text = "70%",
                                  .size = 130,
                                  .font = ui::FontType::Black,
                                  .color = ui::color::leaf,
                                  .wrap = false});
    Label& gems = ui::Text(
        card, {.name = "Gems", .text = "Gallery.NoGems", .font = ui::FontType::Bold, .align = TextAlign::Center});
    Label& story = ui::Text(card, {.name = "Story", .text = "Gallery.Story", .align = TextAlign::Center});

    Row& row = ui::AddRow(card, "Ways", 20);
    ui::SmallButton(row, {.name = "LevelUp",
                          .text = "Gallery.LevelUp",
                          .tone = ui::tone::sun,
                          .sound = "ui/star",
                          .onClick = [&level, number = 4]() mutable {
                              Tweens::TweenTextChangePunch(level, std::to_string(++number), 0.5f, 0.6);
                          }});
    ui::SmallButton(row, {.name = "Count", .text = "Gallery.CountUp", .tone = ui::tone::go, .onClick = [&part, &gems] {
                              Tweens::TextNumberMoveToValue(part, 0, 100, "%", 1.5);
                              Tweens::TextNumberMoveToValue(gems, "Gallery.Gems", 0, 25, 1.5);
                          }});
    ui::SmallButton(row, {.name = "Tell", .text = "Gallery.Tell", .tone = ui::tone::calm, .onClick = [&story] {
                              Tweens::TextReveal(story, story.GetWorld().System<ui::Language>().TextOf("Gallery.Story"),
                                                 2);
                          }});
}

}  // namespace

void AddShowPage(Object& page) {
    AddStage(page);
    AddNumbers(page);
}

}  // namespace app
