#include "ui/Panels.h"

#include "engine/core/World.h"
#include "engine/show/Mask.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Quilly.h"

namespace ui {
using namespace engine;

Column& Card(Object& parent, const std::string& name, float width) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(name);
    object.GetTransform().SetSize({width, 100});
    object.Add<Slab>().SetLook(slab::card);
    Column& column = object.Add<Column>();
    column.margins = {56, 62, 56, 56};
    column.spacing = 36;
    column.fitHeight = true;
    return column;
}

Row& AddRow(Object& parent, const std::string& name, float spacing) {
    BuildScope building(parent.GetWorld());
    Row& row = parent.Add(name).Add<Row>();
    row.spacing = spacing;
    row.fitWidth = row.fitHeight = true;
    return row;
}

Quilly& StandOn(Object& card, float height) {
    BuildScope building(card.GetWorld());
    Quilly& quilly = AddQuilly(card, height);
    quilly.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, -height * 0.04f});
    quilly.GetObject().Add<LayoutItem>().ignored = true;
    return quilly;
}

Quilly& PeekOver(Object& card) {
    constexpr float kHeight = 270, kSeen = 210, kHand = 52;
    BuildScope building(card.GetWorld());
    Object& place = card.Add("Peek");
    place.GetTransform().SetAnchor({0.5f, 1}).SetPivot({0.5f, 0}).SetSize({kHeight * 1.2f, kSeen});
    place.Add<LayoutItem>().ignored = true;
    Object& window = place.Add("Window");
    window.GetTransform().Stretch();
    window.Add<Mask>();
    Quilly& quilly = AddQuilly(window, kHeight);
    quilly.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, -100});
    for (const float side : {-1.f, 1.f}) {
        Object& hand = place.Add("Hand");
        hand.GetTransform().SetAnchor({0.5f, 0}).SetPosition({side * 70, -4}).SetSize({kHand, kHand * 0.75f});
        AddSlab(hand, {.top = Color::Hex(0x5ab8f5), .low = Color::Hex(0x2f86d8), .radius = kHand / 2.6f});
    }
    return quilly;
}

Row& ListRow(Object& parent, const RowOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    object.GetTransform().SetSize({848, 144});
    object.Add<Slab>().SetLook(options.done ? slab::doneRow : slab::row);
    Row& row = object.Add<Row>();
    row.margins = {36, 6, 36, 0};
    row.spacing = 30;
    if (!options.icon.empty()) Picture(object, options.icon, {.name = "Icon", .box = {96, 96}});
    Text(object, {.text = options.text, .font = FontType::Bold}).GetObject().Add<LayoutItem>().grow = 1;
    return row;
}

Object& Badge(Object& parent, const std::string& text) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("Badge");
    object.GetTransform().SetSize({64, 64});
    AddSlab(object, {.top = tone::stop.top, .low = tone::stop.low, .radius = 32});
    Row& row = object.Add<Row>();
    row.margins = {20, 0, 20, 0};
    row.along = Align::Center;
    row.fitWidth = true;
    Text(object, {.text = text, .size = size::small, .font = FontType::Black, .color = color::paper, .wrap = false});
    return object;
}

Object& NewsDot(Object& button, Vec2 position) {
    Object& dot =
        Picture(button, "ui/circle", {.name = "News", .position = position, .width = 48, .color = color::berry});
    dot.Add<LayoutItem>().ignored = true;
    dot.SetActive(false);
    return dot;
}

Object& SpeechBubble(Object& parent, const std::string& text, float width) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("SpeechBubble");
    object.GetTransform().SetSize({width, 200}).SetPivot({0, 0});
    engine::Picture& shape = object.Add<engine::Picture>();
    shape.SetMode(engine::Picture::Mode::Sliced).SetSprite("ui/bubble").mirrorsWithReading = true;
    Column& column = object.Add<Column>();
    column.margins = {56, 84, 56, 48};
    column.across = Align::Stretch;
    column.fitHeight = true;
    Text(object, {.text = text});
    return object;
}

}  // namespace ui
