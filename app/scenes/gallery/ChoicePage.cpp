#include <vector>

#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/widgets/ScrollView.h"
#include "ui/Choices.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/SelectableElementBase.h"

namespace app {
using namespace engine;
namespace {

constexpr struct {
    const char *picture, *name, *text;
} kAnimals[]{{"gallery/monkey", "Gallery.TheMonkey", "Gallery.Monkey"},
             {"gallery/rabbit", "Gallery.TheRabbit", "Gallery.Rabbit"},
             {"gallery/owl", "Gallery.TheOwl", "Gallery.Owl"},
             {"gallery/turtle", "Gallery.TheTurtle", "Gallery.Turtle"},
             {"gallery/lion", "Gallery.TheLion", "Gallery.Lion"},
             {"gallery/panda", "Gallery.ThePanda", "Gallery.Panda"}};

void AddList(Object& page) {
    Column& card = AddCard(page, "List");
    Object& window = card.GetObject().Add("Window");
    window.GetTransform().SetSize({820, 590});
    window.Add<Picture>().SetAlpha(0);
    window.Add<Mask>();
    Object& content = window.Add("Content");
    content.GetTransform().SetAnchors({0, 1}, {1, 1});
    Column& rows = content.Add<Column>();
    rows.spacing = 20;
    rows.fitHeight = true;
    window.Add<ScrollView>().content = content;
    for (const auto& animal : kAnimals) {
        Row& row = ui::ListRow(content, {.icon = animal.picture, .text = animal.text});
        row.GetTransform().SetSize({820, 148});
        if (&animal == &kAnimals[1]) ui::Badge(row, "Gallery.New");
    }
}

void AddFriends(Object& page) {
    Column& card = AddCard(page, "Friends");
    ui::Text(card, {.text = "Gallery.Choose", .font = ui::FontType::Bold, .align = TextAlign::Center});
    Object& grid = card.GetObject().Add("Grid");
    Grid& cells = grid.Add<Grid>();
    cells.cell = {250, 236};
    cells.columns = 3;
    cells.spacing = 20;
    cells.fitWidth = cells.fitHeight = true;

    std::vector<ui::SelectableElementBase*> friends;
    for (const auto& animal : kAnimals)
        friends.push_back(&ui::ChoiceTile(
            grid, {.name = "Friend", .picture = animal.picture, .text = animal.name, .size = cells.cell}));
    ui::ChooseOnlyOne(friends);
}

}  // namespace

void AddChoicePage(Object& page) {
    AddList(page);
    AddFriends(page);
}

}  // namespace app
