#include "engine/show/Stage.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/layout/Arranger.h"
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
    const std::vector<Canvas*> canvases = InOrder(world_.FindAll<Canvas>());
    for (Canvas* canvas : canvases) canvas->FitTo(screen_);
    Arranger::ArrangeAll(world_);
    for (const Camera* camera : InOrder(world_.FindAll<Camera>()))
        if (camera->Enabled()) CollectWorld(camera->ToScreen(screen_));
    for (const Canvas* canvas : canvases)
        if (canvas->Enabled()) CollectObject(canvas->GetObject(), {canvas->ToScreen(screen_)});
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
                    items_.push_back(
                        {graphic, around.view, around.alpha, graphic->Order(), around.cut, around.touchable});
    if (mask && mask->Enabled()) {
        cuts_.push_back({mask, around.view, around.cut, around.cut < 0 ? 0 : cuts_[std::size_t(around.cut)].depth + 1});
        around.cut = int(cuts_.size()) - 1;
    }
    for (const auto& child : object.Children()) CollectObject(*child, around);
}

void Stage::Draw(Painter& painter) {
    int cut = -1;
    for (const Item& item : Items()) {
        if (item.alpha * item.graphic->GetColor().a <= 0) continue;
        if (item.cut != cut) ChangeCut(painter, std::exchange(cut, item.cut), item.cut);
        painter.SetBase(item.view);
        const Color& color = item.graphic->GetColor();
        item.graphic->Draw(painter, color.WithAlpha(color.a * item.alpha));
    }
    ChangeCut(painter, cut, -1);
}

void Stage::ChangeCut(Painter& painter, int from, int to) const {
    if (from == to) return;
    const Cut* left = from < 0 ? nullptr : &cuts_[std::size_t(from)];
    const Cut* entered = to < 0 ? nullptr : &cuts_[std::size_t(to)];
    if (left && (!entered || left->depth >= entered->depth)) {
        LeaveCut(painter, *left);
        ChangeCut(painter, left->outer, to);
    } else {
        ChangeCut(painter, from, entered->outer);
        EnterCut(painter, *entered);
    }
}

void Stage::EnterCut(Painter& painter, const Cut& cut) const {
    const Object& object = cut.mask->GetObject();
    const Graphic* graphic = object.Get<Graphic>();
    painter.SetBase(cut.view);
    if (cut.mask->shape == Mask::Shape::Rectangle || !graphic)
        return painter.PushClip(object.GetTransform().ToWorld(), object.GetTransform().Bounds());
    painter.BeginMask();
    graphic->Draw(painter, Color{}.WithAlpha(0.5f / cut.mask->opacity));
    painter.UseMask(cut.mask->shape == Mask::Shape::Graphic);
}

void Stage::LeaveCut(Painter& painter, const Cut& cut) const {
    if (cut.mask->shape == Mask::Shape::Rectangle || !cut.mask->GetObject().Get<Graphic>())
        painter.PopClip();
    else
        painter.EndMask();
}

Graphic* Stage::Touched(Vec2 point) {
    if (!Rect{0, 0, screen_.x, screen_.y}.Contains(point)) return nullptr;  // what lies beside the screen isn't seen
    const Graphic* near = nullptr;
    Vec2 edge;  // where that is the nearest to the finger
    const auto& items = Items();
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        if (!item->touchable || !item->graphic->touchable) continue;
        const Affine toScreen = item->view * item->graphic->GetTransform().ToWorld();
        if (toScreen.Determinant() == 0) continue;
        const Vec2 place = toScreen.Inverse() * point;
        if (!item->graphic->TouchArea().Contains(place) || Cuts(item->cut, point)) continue;
        const Rect bounds = item->graphic->GetTransform().Bounds();
        if (bounds.Contains(place)) {
            const bool carriesNear = near && bounds.Contains(toScreen.Inverse() * edge);
            return const_cast<Graphic*>(carriesNear ? near : item->graphic);
        }
        const Vec2 nearest = toScreen * bounds.Nearest(place);
        if (near && Distance(point, nearest) >= Distance(point, edge)) continue;
        near = item->graphic;
        edge = nearest;
    }
    return const_cast<Graphic*>(near);
}

bool Stage::IsInReach(const Object& object, Vec2 point) {
    const Graphic* touched = Touched(point);
    const Object* at = touched ? &touched->GetObject() : nullptr;
    while (at && at != &object) at = at->Parent();
    return at;
}

Affine Stage::ToScreen(const Object& object) const {
    const Affine& toWorld = object.GetTransform().ToWorld();
    if (const Canvas* canvas = object.GetInParents<Canvas>()) return canvas->ToScreen(screen_) * toWorld;
    const std::vector<Camera*> cameras = InOrder(world_.FindAll<Camera>());
    return cameras.empty() ? toWorld : cameras.back()->ToScreen(screen_) * toWorld;
}

Rect Stage::CutAround(const Item& item, Rect area) const {
    for (int i = item.cut; i >= 0; i = cuts_[std::size_t(i)].outer) {
        const Cut& cut = cuts_[std::size_t(i)];
        if (cut.mask->shape != Mask::Shape::Rectangle) continue;
        const Affine toScreen = cut.view * cut.mask->GetTransform().ToWorld();
        const Rect bounds = cut.mask->GetTransform().Bounds();
        const Vec2 low = toScreen * bounds.At({0, 0}), high = toScreen * bounds.At({1, 1});
        area = Intersection(area, {low.x, low.y, high.x - low.x, high.y - low.y});
    }
    return area;
}

bool Stage::Cuts(int cut, Vec2 point) const {
    for (; cut >= 0; cut = cuts_[std::size_t(cut)].outer) {
        const auto& [mask, view, outer, depth] = cuts_[std::size_t(cut)];
        const Vec2 inside = (view * mask->GetTransform().ToWorld()).Inverse() * point;
        const bool covered = mask->GetTransform().Bounds().Contains(inside);
        if (covered == (mask->shape == Mask::Shape::OutsideOfGraphic)) return true;
    }
    return false;
}

}  // namespace engine
