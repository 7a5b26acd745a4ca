#include "avatar/sprites/BuilderTable.h"

#include "avatar/editor/AvatarEditorOption.h"
#include "avatar/editor/AvatarEditorTab.h"
#include "avatar/scenes/WardrobeShelves.h"
#include "avatar/sprites/AvatarComponent.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Label.h"
#include "engine/show/Mask.h"
#include "ui/Labels.h"
#include "ui/Page.h"

namespace avatar {
using namespace engine;
namespace {

constexpr Vec2 kTile{150, 186};

}  // namespace

void BuilderTable::AddPage(const char* name, const char* icon) {
    AvatarEditorTab& page = AddEditorTab(*signs, *card, name, icon);
    pages_.push_back(page);
    page.OnTabSelect.Add(*this, [this, &page] { Open(page); });
}

std::vector<Object*> BuilderTable::AddLines(int count) {
    return AddTileLines(pages_.back()->shelves->Add("Shelf"), count, kTile.y);
}

void BuilderTable::Add(AvatarEditorOption& option, std::function<void()> choose, std::function<bool()> isChosen) {
    option.OnOptionSelect.Bind(std::move(choose));
    choices_.push_back({option, std::move(isChosen)});
}

AvatarEditorOption& BuilderTable::AddTile(Object& line, const std::string& icon, std::function<void()> choose,
                                          std::function<bool()> isChosen) {
    AvatarEditorOption& tile = AddOptionTile(line, kTile);
    tile.SetIcon(icon);
    Add(tile, std::move(choose), std::move(isChosen));
    return tile;
}

void BuilderTable::AddDot(Object& line, const Color& color, std::function<void()> choose,
                          std::function<bool()> isChosen) {
    AvatarEditorOption& dot = AddColorDot(line);
    dot.SetColor(color);
    Add(dot, std::move(choose), std::move(isChosen));
}

void BuilderTable::ShowChosen() {
    for (const Choice& choice : choices_) choice.option->SetChosen(choice.isChosen());
}

void BuilderTable::OnStart() { Open(*pages_.front()); }

void BuilderTable::Open(AvatarEditorTab& page) {
    if (open_ == page) return;
    if (open_) open_->Close();
    page.Open(!open_);
    open_ = page;
    ui::SetText(*title, "PictureAvatar." + page.GetObject().Name());
}

BuilderTable& AddBuilderTable(Scene& scene, const std::string& name) {
    Object& page = ui::Page(scene, name, Canvas::kLandscape);
    ui::Backdrop(page, true);
    BuilderTable& table = page.Add<BuilderTable>();
    table.avatar = AddAvatarComponent(page, 700);
    table.avatar->GetTransform().SetPosition({-240, 0});

    Object& creator = page.Add("Creator");
    creator.GetTransform().Stretch();
    Object& middle = creator.Add("Middle");
    middle.GetTransform().SetSize(Canvas::kLandscape);
    table.middle = middle;
    Object& card = middle.Add("Card");
    card.GetTransform().SetPosition({570, 20}).SetSize({680, 700});
    card.Add<ui::Slab>().SetLook(ui::slab::card);
    Object& inside = card.Add("Inside");
    inside.GetTransform().Stretch();
    inside.Add<Mask>();
    table.card = inside;
    table.title = ui::Title(middle, "");
    table.title->GetTransform().SetPosition({570, 444}).SetSize({680, 120});

    table.signs = AddSigns(creator, 60);
    return table;
}

}  // namespace avatar
