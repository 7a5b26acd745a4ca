#include "accounts/children/NamePages.h"

#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/widgets/Button.h"
#include "ui/Buttons.h"
#include "ui/Gauges.h"
#include "ui/ListStickinessController.h"
#include "ui/Quilly.h"

namespace accounts {
using namespace engine;
namespace {

constexpr int kOnPage = 6;

Object& AddGrid(Object& page) {
    Object& names = page.Add("Names");
    Grid& grid = names.Add<Grid>();
    grid.cell = {470, 190};
    grid.columns = 3;
    grid.spacing = 48;
    grid.fitWidth = grid.fitHeight = true;
    names.GetTransform().SetAnchor({0.5f, 0.762f}).SetPivot({0.5f, 1});
    return names;
}

Button& AddArrow(Object& list, const std::string& name, const std::string& icon, float x) {
    Button& arrow = ui::IconButton(list, {.name = name, .icon = icon, .tone = ui::tone::plain, .sound = "ui/page"});
    arrow.GetTransform().SetAnchor({0.5f, 0}).SetPosition({x, 158});
    return arrow;
}

}  // namespace

void NamePages::OnCreate() {
    pages->TurnBy(*back, *next);
    pages->OnTurn.Add(*this, [this](bool) { ShowPage(); });
}

void NamePages::Fill(int count, const std::function<void(Object& page, int index)>& add) {
    BuildScope building(GetWorld());
    pages->Clear();
    dotsPlace->DestroyChildren();
    for (int first = 0; first < count; first += kOnPage) {
        Object& names = AddGrid(pages->AddPage("Page"));
        for (int index = first; index < std::min(count, first + kOnPage); ++index) add(names, index);
    }
    dots_ = count > kOnPage ? &ui::Dots(*dotsPlace, pages->TotalPages(), ui::color::paper) : nullptr;
    ShowPage();
}

void NamePages::ShowPage() {
    const int page = pages->CurrentPage();
    back->GetObject().SetActive(page > 0);
    next->GetObject().SetActive(page + 1 < pages->TotalPages());
    if (dots_) dots_->SetPage(page);
}

NamePages& AddNamePages(Object& parent, const std::string& name) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(name);
    object.GetTransform().Stretch();
    NamePages& list = object.Add<NamePages>();
    list.pages = ui::PagedList(object, "Leaves");
    ui::Quilly& quilly = ui::AddQuilly(object, 300);
    quilly.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 34});
    quilly.Set(ui::Pose::LookUp);
    list.back = AddArrow(object, "PreviousPage", "ui/back", -570);
    list.next = AddArrow(object, "NextPage", "ui/next", 570);
    Object& dots = object.Add("Dots");
    dots.GetTransform().SetAnchor({0.5f, 0}).SetPosition({330, 158});
    list.dotsPlace = dots;
    object.SetActive(false);
    return list;
}

}  // namespace accounts
