#include "engine/show/Stage.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/show/Camera.h"
#include "engine/show/Canvas.h"
#include "engine/show/Graphic.h"
#include "engine/show/Group.h"
#include "engine/show/Mask.h"

namespace engine {
namespace {

template <class T>
std::vector<T*> InOrder(std::vector<T*> all) {
    std::ranges::stable_sort(all, {}, &T::order);
    return all;
}

}  // namespace

void Stage::SetScreen(Vec2 pixels) {
    if (screen_ == pixels) return;
    screen_ = pixels;
    world_.NoteChange();
}

const std::vector<Stage::Item>& Stage::Items() {
    if (seenChanges_ != world_.Changes()) {
        Collect();
        seenChanges_ = world_.Changes();  // fitting the canvases counts as a change, but is in the picture already
    }
    return items_;
}

void Stage::Collect() {
    items_.clear();
    cuts_.clear();
    for (const Camera* camera : InOrder(world_.FindAll<Camera>()))
        if (camera->Enabled()) CollectWorld(camera->ToScreen(screen_));
    for (Canvas* canvas : InOrder(world_.FindAll<Canvas>())) {
        if (!canvas->Enabled()) continue;
        canvas->FitTo(screen_);
        CollectObject(canvas->GetObject(), {canvas->ToScreen(screen_)});
    }
}

void Stage::CollectWorld(const Affine& view) {
    const auto first = std::ptrdiff_t(items_.size());
    for (const auto& scene : world_.Scenes())
        for (const auto& root : scene->Roots())
            if (!root->Get<Canvas>()) CollectObject(*root, {view});
    std::stable_sort(items_.begin() + first, items_.end(),
                     [](const Item& a, const Item& b) { return a.order < b.order; });
}

void Stage::CollectObject(const Object& object, Surroundings around) {
    if (!object.ActiveSelf() || !object.Alive()) return;
    const Affine toScreen = around.view * object.GetTransform().ToWorld();
    const Mask* mask = object.Get<Mask>();
    if (const Group* group = object.Get<Group>(); group && group->Enabled()) {
        around.alpha *= group->Alpha();
        around.touchable = around.touchable && group->BlocksTouches();
    }
    if (around.alpha <= 0 && !around.touchable) return;
    if (!mask || !mask->Enabled() || mask->showsGraphic)
        for (const auto& component : object.Components())
            if (const auto* graphic = dynamic_cast<const Graphic*>(component.get()))
                if (graphic->Enabled() && graphic->Alive())
                    items_.push_back({graphic, toScreen, around.alpha, graphic->Order(), around.cut, around.touchable});
    if (mask && mask->Enabled()) {
        cuts_.push_back({mask, toScreen, around.cut});
        around.cut = int(cuts_.size()) - 1;
    }
    for (const auto& child : object.Children()) CollectObject(*child, around);
}

Graphic* Stage::Touched(Vec2 point) {
    const auto& items = Items();
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        if (!item->touchable || !item->graphic->touchable) continue;
        if (item->toScreen.Determinant() == 0) continue;
        if (item->graphic->Covers(item->toScreen.Inverse() * point) && !Cuts(item->cut, point))
            return const_cast<Graphic*>(item->graphic);
    }
    return nullptr;
}

Affine Stage::ToScreen(const Object& object) const {
    const Affine& toWorld = object.GetTransform().ToWorld();
    if (const Canvas* canvas = object.GetInParents<Canvas>()) return canvas->ToScreen(screen_) * toWorld;
    const std::vector<Camera*> cameras = InOrder(world_.FindAll<Camera>());
    return cameras.empty() ? toWorld : cameras.back()->ToScreen(screen_) * toWorld;
}

bool Stage::Cuts(int cut, Vec2 point) const {
    for (; cut >= 0; cut = cuts_[std::size_t(cut)].outer) {
        const auto& [mask, toScreen, outer] = cuts_[std::size_t(cut)];
        const Vec2 inside = toScreen.Inverse() * point;
        const Graphic* shape = mask->shape == Mask::Shape::Rectangle ? nullptr : mask->GetObject().Get<Graphic>();
        const bool covered = shape ? shape->Covers(inside) : mask->GetTransform().Bounds().Contains(inside);
        if (covered == (mask->shape == Mask::Shape::OutsideOfGraphic)) return true;
    }
    return false;
}

}  // namespace engine
