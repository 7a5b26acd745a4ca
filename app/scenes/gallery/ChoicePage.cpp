#include <vector>

#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/SelectableElementBase.h"
#include "ui/SoundEffects.h"
#include "ui/movements/AnimatedButton.h"

namespace app {
using namespace engine;
namespace {

constexpr struct {
    const char *picture, *text;
} kAnimals[]{{"gallery/monkey", "Gallery.Monkey"}, {"gallery/rabbit", "Gallery.Rabbit"},
             {"gallery/owl", "Gallery.Owl"},       {"gallery/turtle", "Gallery.Turtle"},
             {"gallery/lion", "Gallery.Lion"},     {"gallery/panda", "Gallery.Panda"}};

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

/// A picture with a ring around it while it is chosen.
ui::SelectableElementBase& AddFriend(Object& grid, const char* picture) {
    Object& cell = grid.Add("Friend");
    Object& ring = cell.Add("Ring");
    ring.GetTransform().SetSize({236, 236});
    Picture& glow = ring.Add<Picture>();
    glow.SetSprite("ui/circle").touchable = false;
    glow.SetColor(ui::color::sun);
    Object& face = AddPicture(cell, picture, 180);
    face.Add<ui::AnimatedButton>();
    auto& choice = cell.Add<ui::SelectableElementBase>();
    choice.selectButton = face.Add<engine::Button>();
    choice.selectedVisuals = ring;
    return choice;
}

void AddFriends(Object& page) {
    Column& card = AddCard(page, "Friends");
    ui::Text(card, {.text = "Gallery.Choose", .font = ui::FontType::Bold, .align = TextAlign::Center});
    Object& grid = card.GetObject().Add("Grid");
    Grid& cells = grid.Add<Grid>();
    cells.cell = {250, 240};
    cells.columns = 3;
    cells.spacing = 10;
    cells.fitWidth = cells.fitHeight = true;

    std::vector<ui::SelectableElementBase*> friends;
    for (const auto& animal : kAnimals) friends.push_back(&AddFriend(grid, animal.picture));
    for (ui::SelectableElementBase* chosen : friends)
        chosen->OnSelect.Bind([chosen, friends] {
            chosen->GetWorld().System<ui::SoundEffects>().Play("ui/star");
            for (ui::SelectableElementBase* other : friends)
                if (other != chosen) other->Unselect();
        });
}

}  // namespace

void AddChoicePage(Object& page) {
    AddList(page);
    AddFriends(page);
}

}  // namespace app
