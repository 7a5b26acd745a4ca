#include "shell/scenes/Cover.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/show/Picture.h"
#include "foundation/screens/GameSwapTheme.h"
#include "ui/Palette.h"
#include "ui/SoundEffects.h"

namespace shell {
using namespace engine;
namespace {

constexpr float kWidth = 2400, kHeight = 2600;  // of each bank; two of them hide every shape of screen
constexpr float kTravel = 3000;
constexpr double kIn = 0.55, kOut = 0.5;

/// One layer of a bank: a sheet with a row of puffs along its edge.
void AddLayer(Object& bank, float side, const Color& color, float ahead) {
    Object& sheet = bank.Add("Sheet");
    sheet.GetTransform().SetSize({kWidth, kHeight}).SetPosition({side * (kWidth / 2 - ahead), 0});
    sheet.Add<Picture>().SetColor(color);
    constexpr float kPuffs[]{430, 540, 400, 500, 460, 560, 420};
    float y = -kHeight / 2 + 100;
    for (const float puff : kPuffs) {
        Object& object = sheet.Add("Puff");
        object.GetTransform().SetAnchor({side > 0 ? 0.f : 1.f, 0.5f}).SetSize({puff, puff}).SetPosition({0, y});
        object.Add<Picture>().SetSprite("covers/cloud").SetColor(color);
        y += puff * 0.78f;
    }
}

Object& AddBank(Object& cover, const char* name, float side, const Color& color) {
    Object& bank = cover.Add(name);
    AddLayer(bank, side, Lerp(color, ui::color::paper, 0.45f), 170);
    AddLayer(bank, side, Lerp(color, ui::color::paper, 0.2f), 70);
    AddLayer(bank, side, color, -40);
    return bank;
}

Object& AddSign(Object& medal, const char* name, const std::string& picture) {
    Object& sign = medal.Add(name);
    sign.GetTransform().SetSize({230, 230});
    Picture& look = sign.Add<Picture>();
    look.SetMode(Picture::Mode::Whole);
    if (!picture.empty()) look.SetSprite(picture);
    return sign;
}

Object& AddMedal(Object& cover) {
    Object& medal = cover.Add("Medal");
    medal.GetTransform().SetSize({420, 420});
    medal.Add<Picture>().SetSprite("covers/cloud").SetColor(ui::color::paper);
    return medal;
}

/// Keeps fingers from a screen that is about to go, while some of it is still seen.
Object& AddGuard(Object& cover) {
    Object& guard = cover.Add("Guard");
    guard.SetSiblingIndex(0);
    guard.GetTransform().SetSize({2 * kWidth, kHeight});
    guard.Add<Picture>().SetColor({0, 0, 0, 0});
    return guard;
}

void AddMovement(Object& cover) {
    World& world = cover.GetWorld();
    Object& guard = AddGuard(cover);
    ClipPlayer& player = cover.Add<ClipPlayer>();
    player
        .AddState("In", Clip(kIn)
                            .Position("Left", {{0, {-kTravel, 0}}, {0.4, {0, 0}, Ease::OutCubic}})
                            .Position("Right", {{0, {kTravel, 0}}, {0.4, {0, 0}, Ease::OutCubic}})
                            .Scale("Medal", {{0.25, 0}, {kIn, 1, Ease::OutBack}})
                            .Call(0, [&world] { world.System<ui::SoundEffects>().Play("ui/swoosh-in"); }))
        .On("OutAnimation", "Out");
    player.AddState("Out", Clip(kOut)
                               .Scale("Medal", {{0, 1}, {0.2, 0, Ease::InBack}})
                               .Position("Left", {{0.1, {0, 0}}, {kOut, {-kTravel, 0}, Ease::InCubic}})
                               .Position("Right", {{0.1, {0, 0}}, {kOut, {kTravel, 0}, Ease::InCubic}})
                               .Call(0, [&world, &guard] {
                                   world.System<ui::SoundEffects>().Play("ui/swoosh-out");
                                   guard.SetActive(false);
                               }));
}

Object& AddCover(Object& parent, const Color& cloud) {
    Object& cover = parent.Add("Cover");
    cover.SetSiblingIndex(0);  // behind the loading bar
    AddBank(cover, "Left", -1, cloud);
    AddBank(cover, "Right", 1, cloud);
    return cover;
}

}  // namespace

Template Cover(const CoverLook& look) {
    return [look](Object& parent) -> Object& {
        Object& cover = AddCover(parent, look.cloud);
        AddSign(AddMedal(cover), "Sign", look.sign);
        AddMovement(cover);
        return cover;
    };
}

Template GameCover() {
    return [](Object& parent) -> Object& {
        Object& cover = AddCover(parent, ui::color::grape);
        Object& medal = AddMedal(cover);
        foundation::SwapToGame& decoration = cover.Add<foundation::SwapToGame>();
        decoration.midLogoLeft = AddSign(medal, "Sign", "");
        for (const float x : {-330.f, 330.f}) {
            Object& above = AddSign(medal, "Above", "");
            above.GetTransform().SetPosition({x, 360});
            decoration.topImages.push_back(above);
            Object& below = AddSign(medal, "Below", "");
            below.GetTransform().SetPosition({x, -360});
            decoration.bottomImages.push_back(below);
        }
        AddMovement(cover);
        return cover;
    };
}

}  // namespace shell
