#include "avatar/scenes/ParadeScene.h"

#include <array>

#include "avatar/figure/Figure.h"
#include "engine/core/World.h"
#include "ui/Corners.h"
#include "ui/Page.h"

namespace avatar {
using namespace engine;
namespace {

constexpr int kRows = 4, kColumns = 10;
constexpr std::array kMovements{"Idle", "Walk", "Cheer", "Greet", "Sit"};

/// Any choice from each list of the wardrobe.
AvatarJson AnyLook(World& world, int body) {
    const AvatarKit& kit = world.System<AvatarKit>();
    AvatarJson look;
    for (const auto& [type, options] : kit.options)
        look[NameOf(type)] = (options.begin() + world.random.Whole(0, int(options.Count())))->first;
    const auto& bodies = kit.options.At(SkeletalAvatarSkinType::Body);
    look["Body"] = (bodies.begin() + body % int(bodies.Count()))->first;
    return look;
}

class Parade final : public Component {
public:
    std::vector<Ref<Figure>> figures;

    void Dress() {
        for (int i = 0; const Ref<Figure>& figure : figures) figure->Show(AnyLook(GetWorld(), i++));
    }
    void MoveOn() {
        movement_ = (movement_ + 1) % kMovements.size();
        for (const Ref<Figure>& figure : figures) figure->Play(kMovements[movement_]);
    }

private:
    void OnCreate() override { Dress(); }

    std::size_t movement_ = 0;
};

}  // namespace

void BuildParadeScene(Scene& scene) {
    Object& page = ui::Page(scene, "Parade", Canvas::kLandscape);
    ui::Backdrop(page, true);
    Parade& parade = page.Add<Parade>();
    for (int row = 0; row < kRows; ++row)
        for (int column = 0; column < kColumns; ++column) {
            Object& place = page.Add("Place");
            place.GetTransform().SetPosition({-675 + 150.f * float(column), 255 - 255.f * float(row)});
            parade.figures.push_back(AddFigure(place, 200));
        }
    ui::CornerButton(page, ui::Corner::BottomStart,
                     {.name = "Dress", .icon = "ui/refresh", .onClick = [&parade] { parade.Dress(); }});
    ui::CornerButton(page, ui::Corner::BottomEnd,
                     {.name = "Move", .icon = "ui/play", .onClick = [&parade] { parade.MoveOn(); }});
}

}  // namespace avatar
