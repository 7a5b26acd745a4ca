#include "avatar/scenes/WardrobeShelves.h"

#include <algorithm>

#include "avatar/editor/AvatarEditorCategory.h"
#include "avatar/editor/AvatarEditorTab.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/widgets/ScrollView.h"
#include "ui/Corners.h"
#include "ui/Panels.h"

namespace avatar {
using namespace engine;
using Type = SkeletalAvatarSkinType;
namespace {

constexpr float kWidth = 680, kRim = 16, kMargin = 18, kGap = 12;  // the fourth tile of a line peeps out

struct Shelf {
    Type type;
    int lines = 1;
    bool sharesTiles = false;  // a hair style has one tile and dots for its colours
};
struct Tab {
    const char *name, *icon;
    std::vector<Shelf> shelves;
};
const std::vector<Tab>& Tabs() {
    static const std::vector<Tab> kTabs{
        {"Body", "avatar-icons/body-slim", {{Type::Body}, {Type::Color, 2}}},
        {"Hair", "avatar-icons-hair/curls-dark", {{Type::Hair, 3, true}}},
        {"Face", "avatar-icons/round-brown", {{Type::Eyes}, {Type::Nose}, {Type::Mouth}}},
        {"Tops", "avatar-icons/star-tee", {{Type::Top, 3}}},
        {"Legs", "avatar-icons/sneakers", {{Type::Bottom, 2}, {Type::Shoes}}},
        {"Extras", "avatar-icons/crown", {{Type::SmallItems, 2}, {Type::Glasses}}}};
    return kTabs;
}

/// The colour in which a hair style is painted.
Color ColorOf(const AvatarKit& kit, const std::string& skin) {
    const SkeletonSkin* pictures = kit.skeleton ? kit.skeleton->skins.TryGetValue(skin) : nullptr;
    return pictures && !pictures->pictures.empty() ? pictures->pictures.front().tint : Color{};
}

/// "Hair/Curls_Dark" and "Hair/Curls_Black" are of one style.
std::string StyleOf(const std::string& skin) { return skin.substr(0, skin.rfind('_')); }

std::vector<AvatarEditorCategory::Style> StylesOf(const AvatarKit& kit, const Shelf& shelf) {
    std::vector<AvatarEditorCategory::Style> styles;
    for (const auto& [skin, icon] : kit.options.At(shelf.type)) {
        const bool isNew =
            !shelf.sharesTiles || styles.empty() || StyleOf(styles.back().variants.front().skin) != StyleOf(skin);
        if (isNew) styles.emplace_back();
        styles.back().variants.push_back({skin, icon, ColorOf(kit, skin)});
    }
    return styles;
}

Object& AddLine(Object& parent) { return ui::AddRow(parent, "Line", kGap); }

void AddDots(Object& parent, AvatarEditorCategory& category) {
    Object& line = AddLine(parent);
    line.Get<Row>()->fitHeight = false;  // keeps its room for styles of one colour
    line.GetTransform().SetSize({0, 112});
    line.Get<Row>()->spacing = 18;
    std::size_t most = 0;
    for (const auto& style : category.styles) most = std::max(most, style.variants.size());
    for (std::size_t i = 0; i < most; ++i) category.colorDots.push_back(AddColorDot(line));
}

AvatarEditorCategory& AddShelf(Object& parent, const Shelf& shelf) {
    const Vec2 tile{190, shelf.sharesTiles ? 196.f : 226.f};
    Object& object = parent.Add(NameOf(shelf.type));
    AvatarEditorCategory& category = object.Add<AvatarEditorCategory>();
    category.categoryType = shelf.type;
    category.styles = StylesOf(parent.GetWorld().System<AvatarKit>(), shelf);

    const std::vector<Object*> lines = AddTileLines(object, shelf.lines, tile.y);
    category.shelf = *object.Get<ScrollView>();
    for (std::size_t i = 0; i < category.styles.size(); ++i) {
        category.styles[i].tile = AddOptionTile(*lines[i % lines.size()], tile);
        category.styles[i].tile->SetIcon(category.styles[i].variants.front().icon);
    }
    if (shelf.sharesTiles) AddDots(parent, category);
    return category;
}

}  // namespace

std::vector<Object*> AddTileLines(Object& shelf, int count, float height) {
    BuildScope building(shelf.GetWorld());
    shelf.GetTransform().SetSize({kWidth - 2 * kRim, float(count) * (height + kGap) - kGap});
    shelf.Add<Picture>().SetAlpha(0);
    shelf.Add<Mask>();
    ScrollView& window = shelf.Add<ScrollView>();
    window.sideways = true;
    window.upAndDown = false;

    Object& content = shelf.Add("Content");
    window.content = content;
    content.GetTransform().SetAnchor({0, 1});
    Column& column = content.Add<Column>();
    column.across = Align::Start;
    column.spacing = kGap;
    column.margins = {kMargin, 0, kMargin, 0};
    column.fitWidth = column.fitHeight = true;
    std::vector<Object*> lines;
    for (int i = 0; i < count; ++i) lines.push_back(&AddLine(content));
    return lines;
}

Object& AddSigns(Object& page, float fromTop) {
    Object& signs = page.Add("Signs");
    Column& column = signs.Add<Column>();
    column.spacing = 12;
    column.fitWidth = column.fitHeight = true;
    signs.GetTransform().SetPivot({0.5f, 1});
    ui::PlaceInCorner(signs, ui::Corner::TopStart, {126, fromTop});
    return signs;
}

std::vector<Ref<AvatarEditorTab>> AddWardrobeShelves(Object& signs, Object& card) {
    BuildScope building(signs.GetWorld());
    const AvatarKit& kit = signs.GetWorld().System<AvatarKit>();
    std::vector<Ref<AvatarEditorTab>> tabs;
    for (const Tab& tab : Tabs()) {
        AvatarEditorTab& added = AddEditorTab(signs, card, tab.name, tab.icon);
        for (const Shelf& shelf : tab.shelves)
            if (kit.options.ContainsKey(shelf.type)) added.categories.push_back(AddShelf(*added.shelves, shelf));
        tabs.push_back(added);
    }
    return tabs;
}

}  // namespace avatar
