#include "games/escaperoom/play/Inventory.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Canvas.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "ui/Draggable.h"
#include "ui/Labels.h"
#include "ui/Look.h"
#include "ui/Picture.h"
#include "ui/Slab.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr float kPlace = 132, kApart = 154, kAboveEdge = 84, kItem = 116;
constexpr double kFly = 0.55, kBack = 0.25;
constexpr Color kPale = ui::color::paper.WithAlpha(0.14f), kFilled = ui::color::paper.WithAlpha(0.94f);

Vec2 PlaceOf(int number) { return {(float(number) - float(Inventory::kPlaces - 1) / 2) * kApart, kAboveEdge}; }

}  // namespace

void Item::OnPress(const Touch&) {
    constexpr double kStays = 0.5;
    isAnswered_ = false;
    StopRoutines();
    StartRoutine([this]() -> Routine<> {
        co_await Seconds(kStays);
        isAnswered_ = true;
        onShowcase();
    });
}

void Item::PullOut() {
    StopRoutines();
    isAnswered_ = true;
}

void Item::OnClick(const Touch&) {
    if (!isAnswered_) onShowcase();
}

void Inventory::AddItem(int thing, const std::string& name, const Object* from) {
    BuildScope building(GetWorld());
    Picture& picture = ui::Picture(*layer, "items/" + name, {.name = name, .anchor = {0.5f, 0}, .box = {kItem, kItem}});
    picture.touchable = true;
    picture.touchSize = Canvas::kFingertip;
    Object& object = picture;
    Item& item = object.Add<Item>();
    item.thing = thing;
    item.onShowcase = [this, &item] { onShowcase(item.thing); };
    ui::Draggable& finger = object.Add<ui::Draggable>();
    finger.mayBeLifted = [] { return true; };
    finger.onLift = [this, &object, &item] {
        item.isHeld = true;
        item.PullOut();
        object.MoveToFront();
        StopTweens(object);
        object.GetTransform().SetScale(1.3f);
        onLift();
    };
    finger.onMove = [this, &object, &item](Vec2 place) {
        object.GetTransform().SetPosition(place);
        const Affine point = GetWorld().System<Stage>().ToScreen(object);
        onPull(item.thing, {point.tx, point.ty});
    };
    finger.onDrop = [this, &object, &item] {
        item.isHeld = false;
        const Affine place = GetWorld().System<Stage>().ToScreen(object);
        Scale(object, 1, kBack);
        ShowPlaces();
        onDrop(item.thing, {place.tx, place.ty});
    };
    const Vec2 place = PlaceOf(int(items_.size()));
    object.GetTransform().SetPosition(place);
    items_.push_back(item);
    if (from) {
        object.GetTransform().SetWorldPosition(from->GetTransform().WorldPosition());
        object.GetTransform().SetScale(2.2f);
        Scale(object, 1, kFly).SetEase(Ease::InOutCubic);
    }
    ShowPlaces();
}

void Inventory::ShowUses(int thing, int uses) {
    Object* object = Find(thing);
    if (!object) return;
    Label* number = object->GetInChildren<Label>(true);
    if (!number && uses > 1) {
        BuildScope building(GetWorld());
        Object& badge = object->Add("Uses");
        badge.GetTransform().SetAnchor({1, 1}).SetPosition({-8, -8}).SetSize({50, 50});
        badge.Add<ui::Slab>().SetLook(ui::Flat(ui::color::grape, 25));
        badge.Get<ui::Slab>()->touchable = false;
        number = &ui::Text(badge, {.name = "Number",
                                   .size = 36,
                                   .font = ui::FontType::Black,
                                   .color = ui::color::paper,
                                   .align = TextAlign::Center,
                                   .wrap = false});
        number->GetTransform().Stretch();
        number->touchable = false;
    }
    if (!number) return;
    number->SetText(std::to_string(uses));
    number->GetObject().Parent()->SetActive(uses > 1);
}

void Inventory::ReplaceItem(int thing, int other, const std::string& name) {
    Object* object = Find(thing);
    if (!object) return;
    object->SetName(name);
    object->Get<Item>()->thing = other;
    object->Get<Picture>()->SetSprite("items/" + name);
}

void Inventory::RemoveItem(int thing) {
    const auto gone = std::ranges::find_if(items_, [thing](const Ref<Item>& item) { return item->thing == thing; });
    if (gone == items_.end()) return;
    Object& object = (*gone)->GetObject();
    items_.erase(gone);
    StopTweens(object);
    object.Get<Picture>()->touchable = false;
    Scale(object, 0, kBack).SetEase(Ease::InCubic).Then([&object] { object.Destroy(); });
    ShowPlaces();
}

Object* Inventory::Find(int thing) const {
    for (const auto& item : items_)
        if (item->thing == thing) return &item->GetObject();
    return nullptr;
}

void Inventory::ShowPlaces() {
    for (int i = 0; i < kPlaces; ++i) {
        const bool isFilled = i < int(items_.size());
        const Color color = isFilled ? kFilled : kPale;
        places[std::size_t(i)]->SetLook(ui::Flat(color, 36));
        if (isFilled && !items_[std::size_t(i)]->isHeld)
            Move(*items_[std::size_t(i)], PlaceOf(i), kFly).SetEase(Ease::OutCubic);
    }
}

Inventory& AddInventory(Object& page) {
    Object& bar = page.Add("Items");
    bar.GetTransform()
        .SetAnchor({0.5f, 0})
        .SetPosition({0, kAboveEdge})
        .SetSize({kApart * Inventory::kPlaces + 30, kPlace + 24});
    constexpr Color kNight = ui::color::dusk.WithAlpha(0.8f);
    bar.Add<ui::Slab>().SetLook(ui::Flat(kNight, 44));
    Inventory& inventory = bar.Add<Inventory>();
    for (int i = 0; i < Inventory::kPlaces; ++i) {
        Object& place = bar.Add("Place");
        place.GetTransform().SetPosition({PlaceOf(i).x, 0}).SetSize({kPlace, kPlace});
        inventory.places.push_back(place.Add<ui::Slab>());
        inventory.places.back()->SetLook(ui::Flat(kPale, 36));
    }
    Object& layer = page.Add("Carried");
    layer.GetTransform().Stretch();
    inventory.layer = layer;
    return inventory;
}

}  // namespace EscapeRoom
