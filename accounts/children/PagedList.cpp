#include "accounts/children/PagedList.h"

#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Tweens.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "engine/widgets/Button.h"
#include "ui/Buttons.h"
#include "ui/Gauges.h"
#include "ui/Quilly.h"

namespace accounts {
using namespace engine;
namespace {

constexpr int kOnPage = 6;
constexpr float kSwipe = 0.06f;  // of the list's width

Object& AddPage(Object& pages) {
    Object& page = pages.Add("Page");
    Grid& grid = page.Add<Grid>();
    grid.cell = {470, 190};
    grid.columns = 3;
    grid.spacing = 48;
    grid.fitWidth = grid.fitHeight = true;
    page.GetTransform().SetAnchor({0.5f, 0.762f}).SetPivot({0.5f, 1});
    return page;
}

Button& AddArrow(Object& list, const std::string& name, const std::string& icon, float x) {
    Button& arrow = ui::IconButton(list, {.name = name, .icon = icon, .tone = ui::tone::plain, .sound = "ui/page"});
    arrow.GetTransform().SetAnchor({0.5f, 0}).SetPosition({x, 158});
    return arrow;
}

}  // namespace

void PagedList::OnCreate() {
    back->onClick.Add(*this, [this] { TurnTo(page_ - 1); });
    next->onClick.Add(*this, [this] { TurnTo(page_ + 1); });
}

void PagedList::Fill(int count, const std::function<void(Object& page, int index)>& add) {
    BuildScope building(GetWorld());
    content->DestroyChildren();
    dotsPlace->DestroyChildren();
    pages_.clear();
    for (int first = 0; first < count; first += kOnPage) {
        Object& page = AddPage(*content);
        for (int index = first; index < std::min(count, first + kOnPage); ++index) add(page, index);
        pages_.push_back(page);
    }
    dots_ = pages_.size() > 1 ? &ui::Dots(*dotsPlace, int(pages_.size()), ui::color::paper) : nullptr;
    ShowPage(0);
}

void PagedList::TurnTo(int page) {
    if (page == page_ || page < 0 || page >= int(pages_.size())) return;
    Object& coming = *pages_[std::size_t(page)];
    FinishTweens(coming);
    coming.GetTransform().SetPosition({page > page_ ? 300.f : -300.f, 0});
    Move(coming, {}, 0.35).SetEase(Ease::OutBack);
    dots_->SetPage(page);
    ShowPage(page);
}

void PagedList::ShowPage(int page) {
    page_ = page;
    for (std::size_t i = 0; i < pages_.size(); ++i) pages_[i]->SetActive(int(i) == page);
    back->GetObject().SetActive(page > 0);
    next->GetObject().SetActive(page + 1 < int(pages_.size()));
}

void PagedList::OnDragEnd(const Touch& touch) {
    const float way = (touch.position.x - touch.start.x) * (GetTransform().RightToLeft() ? -1.f : 1.f);
    if (std::abs(way) < kSwipe * GetWorld().System<Stage>().Screen().x) return;
    TurnTo(way < 0 ? page_ + 1 : page_ - 1);
}

PagedList& AddPagedList(Object& parent, const std::string& name) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(name);
    object.GetTransform().Stretch();
    object.Add<engine::Picture>().SetAlpha(0);  // what a finger swipes over
    PagedList& list = object.Add<PagedList>();

    ui::Quilly& quilly = ui::AddQuilly(object, 300);
    quilly.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 34});
    quilly.Set(ui::Pose::LookUp);
    Object& content = object.Add("Pages");
    content.GetTransform().Stretch();
    list.content = content;
    list.back = AddArrow(object, "PreviousPage", "ui/back", -570);
    list.next = AddArrow(object, "NextPage", "ui/next", 570);
    Object& dots = object.Add("Dots");
    dots.GetTransform().SetAnchor({0.5f, 0}).SetPosition({330, 158});
    list.dotsPlace = dots;
    object.SetActive(false);
    return list;
}

}  // namespace accounts
