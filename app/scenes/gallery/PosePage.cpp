#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "ui/Buttons.h"
#include "ui/Quilly.h"

namespace app {
using namespace engine;
namespace {

constexpr struct {
    const char* text;
    ui::Pose pose;
} kPoses[]{{"Gallery.Stand", ui::Pose::Stand},       {"Gallery.Greet", ui::Pose::Greet},
           {"Gallery.Cheer", ui::Pose::Cheer},       {"Gallery.ShowThis", ui::Pose::Show},
           {"Gallery.Think", ui::Pose::Think},       {"Gallery.LookUp", ui::Pose::LookUp},
           {"Gallery.LookLeft", ui::Pose::LookLeft}, {"Gallery.LookRight", ui::Pose::LookRight},
           {"Gallery.Yawn", ui::Pose::Yawn},         {"Gallery.FallAsleep", ui::Pose::Sleep}};

}  // namespace

void AddPosePage(Object& page) {
    Object& half = AddHalf(page, "Quilly");
    ui::Quilly& quilly = ui::AddQuilly(half, 600);
    quilly.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 70});

    Column& card = AddCard(page, "Poses");
    Object& list = card.GetObject().Add("List");
    Grid& grid = list.Add<Grid>();
    grid.cell = {384, 104};
    grid.columns = 2;
    grid.spacing = 18;
    grid.fitWidth = grid.fitHeight = true;
    for (const auto& [text, pose] : kPoses)
        ui::SmallButton(
            list,
            {.name = text, .text = text, .tone = ui::tone::answer, .width = grid.cell.x, .onClick = [&quilly, pose] {
                 quilly.Set(pose);
             }});
}

}  // namespace app
