#include "avatar/scenes/StickerAlbumScene.h"

#include "avatar/items/Decorations.h"
#include "avatar/items/ItemSelectElement.h"
#include "avatar/items/ProfileStickerPanel.h"
#include "avatar/widgets/ChoiceLook.h"
#include "avatar/widgets/Room.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "ui/Corners.h"
#include "ui/Look.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace avatar {
using namespace engine;
namespace {

constexpr int kPlaces = 3, kAcross = 5;
constexpr Vec2 kBook{1640, 980}, kPage{790, 916}, kCell{150, 172};
constexpr float kSlot = 144;
constexpr ui::SlabLook kChosenPlace{
    .top = kChosen.top, .low = kChosen.low, .radius = kSlot / 2, .ring = kChosen.ring, .ringWidth = 10};

ui::Slab& AddSlab(Object& parent, const char* name, Vec2 place, Vec2 size, const ui::SlabLook& look) {
    Object& object = parent.Add(name);
    object.GetTransform().SetPosition(place).SetSize(size);
    ui::Slab& slab = object.Add<ui::Slab>();
    slab.SetLook(look);
    return slab;
}

ItemSelectElement& AddSticker(Object& page, const std::string& sticker) {
    BuildScope building(page.GetWorld());
    Object& object = page.Add(sticker);
    object.Add<engine::Picture>().SetAlpha(0);
    ItemSelectElement& element = object.Add<ItemSelectElement>();
    element.button = object.Add<Button>();
    object.Add<ui::AnimatedButton>();
    element.chosenMark = AddChosenMark(object);
    element.lockObject = ui::Picture(object, "rewards/gap", {.width = 128}).GetObject();
    if (sticker != kNoSticker)
        ui::Picture(*element.lockObject, "rewards/" + sticker, {.box = {96, 96}, .color = kMissing});
    element.unlockObject = ui::Picture(object, "rewards/parcel", {.width = 132}).GetObject();
    element.face = sticker == kNoSticker
                       ? ui::Picture(object, "ui/close", {.box = {64, 64}, .color = ui::color::inkSoft}).GetObject()
                       : ui::Picture(object, "rewards/" + sticker, {.box = {138, 138}}).GetObject();
    return element;
}

void AddBook(Object& middle, ProfileStickerPanel& album) {
    Object& book = AddSlab(middle, "Book", {98, 0}, kBook,
                           {.top = Color::Hex(0xff9fbc), .low = Color::Hex(0xc93a72), .radius = 56, .shadow = 0.35f});
    for (const float side : {-1.f, 1.f}) {
        Object& page = AddSlab(book, "Page", {side * (kPage.x / 2 + 6), 0}, kPage,
                               {.top = Color::Hex(0xfffdf6),
                                .low = Color::Hex(0xf7ecd6),
                                .edge = Color::Hex(0xe6d9c4),
                                .lip = 8,
                                .radius = 34});
        Grid& grid = page.Add<Grid>();
        grid.cell = kCell;
        grid.columns = kAcross;
        grid.margins = {0, 0, 0, 28};
        album.pages.push_back(page);
    }
    album.stickersPerPage = kAcross * 5;
    album.stickerPrefab = AddSticker;
}

ProfileStickerSlot AddSlot(Object& parent) {
    Object& object = parent.Add("Place");
    object.GetTransform().SetSize({kSlot, kSlot});
    object.Add<ui::Slab>().SetLook(
        {.top = ui::color::paper, .low = ui::color::paper, .radius = kSlot / 2, .shadow = 0.2f});
    ProfileStickerSlot slot;
    slot.button = object.Add<Button>();
    object.Add<ui::AnimatedButton>();
    slot.chosenMark = AddChosenMark(object, kChosenPlace);
    Object& sticker = object.Add("Sticker");
    slot.sticker = sticker.Add<StickerVisuals>();
    slot.sticker->gap = ui::Picture(sticker, "rewards/gap", {.width = 100}).GetObject();
    slot.sticker->stickerImage = ui::Picture(sticker, "", {.name = "Picture", .box = {112, 112}});
    return slot;
}

}  // namespace

void BuildStickerAlbumScene(Scene& scene) {
    Room& room = AddRoom(scene, "StickerAlbum");
    Object& page = *room.content;
    AddSlab(page, "Table", {}, {}, {.top = Color::Hex(0x8fd0c8), .low = Color::Hex(0x3f9aa8), .radius = 0})
        .GetTransform()
        .Stretch();
    Object& middle = page.Add("Middle");
    middle.GetTransform().SetSize(Canvas::kLandscape);
    ProfileStickerPanel& album = page.Add<ProfileStickerPanel>();
    AddBook(middle, album);
    for (int i = 0; i < kPlaces; ++i) {
        album.StickerSlots.push_back(AddSlot(page));
        ui::PlaceInCorner(album.StickerSlots.back().button->GetObject(), ui::Corner::TopStart,
                          {126, 330 + 168 * float(i)});
    }
    album.exitButton = room.exitButton =
        ui::CornerButton(page, ui::Corner::TopStart, {.name = "Back", .icon = "ui/back", .sound = ""});
    album.OnStickerSelectFinished.Bind([&room](const auto&) { room.Leave(); });
}

}  // namespace avatar
