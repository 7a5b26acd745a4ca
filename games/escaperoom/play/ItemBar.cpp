#include "games/escaperoom/play/ItemBar.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "ui/Look.h"
#include "ui/Picture.h"
#include "ui/SoundEffects.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr float kPlace = 132, kApart = 154;

}  // namespace

void CarriedItem::OnDragBegin(const Touch& touch) {
    if (finger_ >= 0) return;
    finger_ = touch.finger;
    GetObject().Parent()->MoveToFront();
    GetTransform().SetScale(1.3f);
    GetWorld().System<ui::SoundEffects>().Play("adventures/lift");
    OnDrag(touch);
}

void CarriedItem::OnDrag(const Touch& touch) {
    if (finger_ != touch.finger) return;
    Vec2 place = GetWorld().System<Stage>().ToScreen(*GetObject().Parent()).Inverse() * touch.position;
    if (GetTransform().RightToLeft()) place.x = -place.x;
    GetTransform().SetPosition(place);
}

void CarriedItem::OnDragEnd(const Touch& touch) {
    if (finger_ != touch.finger) return;
    finger_ = -1;
    GetTransform().SetScale(1);
    Move(GetObject(), {}, 0.25);
    onDrop(touch.position);
}

void ItemBar::Show(const std::vector<Item>& items) {
    BuildScope building(GetWorld());
    for (int i = 0; i < kPlaces; ++i) {
        places[i]->DestroyChildren();
        if (i >= int(items.size())) continue;
        Picture& picture =
            ui::Picture(*places[i], "items/" + items[i].name, {.name = items[i].name, .box = {116, 116}});
        picture.touchable = true;
        picture.touchMargin = 10;
        CarriedItem& item = picture.GetObject().Add<CarriedItem>();
        item.onTouch = [this, thing = items[i].thing] { onTouch(thing); };
        item.onDrop = [this, thing = items[i].thing](Vec2 point) { onDrop(thing, point); };
    }
}

ItemBar& AddItemBar(Object& page) {
    Object& object = page.Add("Items");
    object.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 84}).SetSize({kApart * ItemBar::kPlaces + 30, 156});
    constexpr Color kNight = ui::color::dusk.WithAlpha(0.8f);
    object.Add<ui::Slab>().SetLook({.top = kNight, .low = kNight, .radius = 44});
    ItemBar& bar = object.Add<ItemBar>();
    for (int i = 0; i < ItemBar::kPlaces; ++i) {
        Object& ground = object.Add("Ground");
        const Vec2 position{(float(i) - float(ItemBar::kPlaces - 1) / 2) * kApart, 0};
        ground.GetTransform().SetPosition(position).SetSize({kPlace, kPlace});
        constexpr Color kPale = ui::color::paper.WithAlpha(0.14f);
        ground.Add<ui::Slab>().SetLook({.top = kPale, .low = kPale, .radius = 36});
    }
    for (int i = 0; i < ItemBar::kPlaces; ++i) {
        Object& place = object.Add("Place");
        place.GetTransform().SetPosition(object.Children()[i]->GetTransform().Position()).SetSize({kPlace, kPlace});
        bar.places.push_back(place);
    }
    return bar;
}

}  // namespace EscapeRoom
