#include "avatar/scenes/NameRoomScene.h"

#include "avatar/items/Decorations.h"
#include "avatar/items/ItemSelectElement.h"
#include "avatar/items/NicknameVisual.h"
#include "avatar/items/ProfileNamePanels.h"
#include "avatar/widgets/ChoiceLook.h"
#include "avatar/widgets/Room.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Canvas.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace avatar {
using namespace engine;
namespace {

constexpr Vec2 kTag{340, 150}, kTitle{264, 264};

Object& AddTile(Object& parent, const std::string& name, Vec2 size) {
    Object& tile = parent.Add(name);
    tile.GetTransform().SetSize(size);
    tile.Add<ui::Slab>().SetLook(kChoice);
    tile.Add<Button>();
    tile.Add<ui::AnimatedButton>();
    return tile;
}

Object& AddCard(Object& parent, const char* name, Vec2 place, Vec2 size) {
    Object& card = parent.Add(name);
    card.GetTransform().SetPosition(place).SetSize(size);
    card.Add<ui::Slab>().SetLook(ui::slab::card);
    return card;
}

NicknamePanel& AddNameTags(Object& middle) {
    Object& card = AddCard(middle, "NameTags", {-390, -140}, {760, 720});
    NicknamePanel& panel = card.Add<NicknamePanel>();
    Grid& grid = card.Add<Grid>();
    grid.cell = kTag;
    grid.columns = 2;
    grid.spacing = 14;
    grid.margins = {0, 0, 0, 34};
    for (std::size_t i = 0; i < NameTags().size(); ++i) {
        Object& tile = AddTile(card, "NameTag", kTag);
        Object& mark = AddChosenMark(tile);
        panel.nicknameButtons.push_back(
            {tile.Get<Button>(), AddNickname(tile, {.size = kTag - Vec2{40, 20}, .textSize = 96}), mark});
    }
    return panel;
}

ItemSelectElement& AddTitle(Object& grid, const std::string& title) {
    BuildScope building(grid.GetWorld());
    Object& tile = AddTile(grid, title, kTitle);
    ItemSelectElement& element = tile.Add<ItemSelectElement>();
    element.button = tile.Get<Button>();
    element.chosenMark = AddChosenMark(tile);
    element.lockObject =
        ui::Picture(tile, "rewards/" + title, {.position = {0, 4}, .box = {164, 164}, .color = kMissing}).GetObject();
    element.unlockObject = ui::Picture(tile, "rewards/parcel", {.position = {0, 4}, .width = 150}).GetObject();
    Object& face = tile.Add("Face");
    face.GetTransform().SetSize(kTitle);
    ui::Picture(face, "rewards/" + title, {.position = {0, 40}, .box = {164, 164}});
    ui::Text(face, {.text = "Title." + title,
                    .size = 38,
                    .font = ui::FontType::Bold,
                    .align = TextAlign::Center,
                    .wrap = false,
                    .smallestSize = 24})
        .GetTransform()
        .SetPosition({0, -86})
        .SetSize({kTitle.x - 28, 52});
    element.face = face;
    return element;
}

ProfileTitlePanel& AddTitles(Object& middle) {
    constexpr Vec2 kSize{900, 960};
    Object& card = AddCard(middle, "Titles", {460, -20}, kSize);
    Object& window = card.Add("Window");
    window.GetTransform().SetSize(kSize - Vec2{24, 36});
    window.Add<Picture>().SetAlpha(0);
    window.Add<Mask>();
    Object& content = window.Add("Content");
    content.GetTransform().SetAnchors({0, 1}, {1, 1});
    Grid& grid = content.Add<Grid>();
    grid.cell = kTitle;
    grid.columns = 3;
    grid.spacing = 14;
    grid.margins = {0, 30, 0, 24};
    grid.fitHeight = true;
    window.Add<ScrollView>().content = content;
    ProfileTitlePanel& panel = card.Add<ProfileTitlePanel>();
    panel.grid = content;
    panel.titlePrefab = AddTitle;
    return panel;
}

}  // namespace

void BuildNameRoomScene(Scene& scene) {
    Room& room = AddRoom(scene, "NameRoom");
    Object& page = *room.content;
    Object& wall = page.Add("Wall");
    wall.GetTransform().Stretch();
    wall.Add<ui::Slab>().SetLook({.top = Color::Hex(0xcdb6ff), .low = Color::Hex(0xf6c9e6), .radius = 0});
    Object& middle = page.Add("Middle");
    middle.GetTransform().SetSize(Canvas::kLandscape);

    NameRoom& names = page.Add<NameRoom>();
    names.titlePanel = AddTitles(middle);
    names.nicknamePanel = AddNameTags(middle);
    names.nickname = AddNickname(middle, {.size = {600, 170}, .textSize = 150, .rim = true});
    names.nickname->GetTransform().SetPosition({-390, 400});
    Object& title = middle.Add("Title");
    title.GetTransform().SetPosition({-390, 282}).SetSize({600, 60});
    names.title = title.Add<TitleVisuals>();
    names.title->text = ui::Text(
        title,
        {.size = 50, .font = ui::FontType::Bold, .color = ui::color::berry, .align = TextAlign::Center, .wrap = false});
    names.title->text->GetTransform().Stretch();
    names.exitButton = room.exitButton =
        ui::CornerButton(page, ui::Corner::TopStart, {.name = "Back", .icon = "ui/back", .sound = ""});
    names.OnFinish.Bind([&room](const auto&, int) { room.Leave(); });
}

}  // namespace avatar
