#include "ui/Fields.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Label.h"
#include "engine/show/Mask.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/SoundEffects.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kFieldHeight = 148, kFieldMargin = 48, kEyeRoom = 120;

/// Slides the knob over and colours the track.
class ToggleLook final : public Component {
public:
    Ref<Object> knob;

private:
    void OnCreate() override {
        engine::Toggle& toggle = *GetObject().Get<engine::Toggle>();
        toggle.onShow.Add(*this, &ToggleLook::Show);
        toggle.onChange.Add(*this, &ToggleLook::Slide);
        Show(toggle.On());
    }
    void Show(bool on) {
        sliding_.Stop();
        Place(on ? 1.f : 0.f);
    }
    void Slide(bool on) {
        GetWorld().System<SoundEffects>().Play(on ? "ui/toggle-on" : "ui/toggle-off");
        sliding_ = Change(*this, on ? 0.f : 1.f, on ? 1.f : 0.f, 0.15, [this](float place) { Place(place); });
    }
    void Place(float place) {
        const float margin = 46, way = GetTransform().Size().x - 2 * margin;
        knob->GetTransform().SetAnchor({0, 0.5f}).SetPosition({margin + way * place, 0});
        GetObject().Get<engine::Picture>()->SetColor(Lerp(color::line, color::leaf, place));
    }

    Tween sliding_;
};

void AddEye(engine::TextField& field) {
    engine::Button& eye = IconButton(field, {.name = "Eye", .icon = "ui/eye", .tone = {{0, 0, 0, 0}, color::inkSoft}});
    eye.GetTransform().SetAnchor({1, 0.5f}).SetPosition({-kEyeRoom / 2 - 14, 0});
    engine::Picture* sign = eye.GetObject().FindBelow("Icon")->Get<engine::Picture>();
    eye.onClick.Bind(field, [&field, sign] {
        field.SetSecret(!field.Secret());
        sign->SetSprite(field.Secret() ? "ui/eye" : "ui/eye-off");
    });
}

}  // namespace

engine::TextField& TextField(Object& parent, const TextFieldOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    object.GetTransform().SetSize({options.width, kFieldHeight});
    object.Add<engine::Picture>().SetSprite("ui/field").SetMode(engine::Picture::Mode::Sliced);

    Object& window = object.Add("Window");
    window.GetTransform().Stretch(kFieldMargin, 16, options.secret ? kEyeRoom : kFieldMargin, 20);
    window.Add<Mask>();
    TextCursor& cursor = window.Add("Cursor").Add<TextCursor>();
    cursor.SetColor(color::grape);
    cursor.GetTransform().Stretch();
    Label& hint = Text(window, {.name = "Hint", .text = options.hint, .color = color::inkSoft, .wrap = false});
    hint.GetTransform().Stretch();
    Label& text = window.Add("Text").Add<Label>();
    text.SetStyle({.size = size::body, .weight = 500, .height = TextHeight::Middle, .wrap = false, .markup = false});
    text.SetColor(color::ink);
    text.GetTransform().Stretch();

    engine::TextField& field = object.Add<engine::TextField>();
    cursor.label = text;
    field.cursor = cursor;
    field.label = text;
    field.hint = hint;
    field.SetSecret(options.secret);
    if (options.secret) AddEye(field);
    return field;
}

engine::Toggle& Toggle(Object& parent, const ToggleOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    engine::Picture& track = object.Add<engine::Picture>();
    track.SetSprite("ui/toggle-track").touchMargin = 30;
    engine::Toggle& toggle = object.Add<engine::Toggle>();
    toggle.SetSilently(options.on);
    object.Add<ToggleLook>().knob = Picture(object, "ui/toggle-knob", {.name = "Knob"}).GetObject();
    if (options.onChange) toggle.onChange.Bind(options.onChange);
    return toggle;
}

engine::Slider& Slider(Object& parent, const SliderOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    object.GetTransform().SetSize({options.width, 100});
    engine::Picture& area = object.Add<engine::Picture>();  // what the finger meets; not seen
    area.SetAlpha(0);
    area.touchMargin = 30;

    engine::Picture& track = Picture(object, "ui/slider-track", {.name = "Track"});
    track.SetMode(engine::Picture::Mode::Sliced);
    const float height = track.GetTransform().Size().y;
    track.GetTransform().SetAnchors({0, 0.5f}, {1, 0.5f}).SetSize({0, height});
    engine::Picture& fill = Picture(track, "ui/slider-fill", {.name = "Fill"});
    fill.SetMode(engine::Picture::Mode::Sliced).SetColor(color::grape);
    fill.GetTransform().SetSize({});
    engine::Picture& knob = Picture(object, "ui/slider-knob", {.name = "Knob"});

    engine::Slider& slider = object.Add<engine::Slider>();
    slider.min = options.min;
    slider.max = options.max;
    slider.wholeNumbers = options.wholeNumbers;
    slider.knob = knob.GetObject();
    slider.fill = fill.GetObject();
    slider.SetSilently(options.value);
    if (options.wholeNumbers)
        slider.onChange.Bind(slider,
                             [&slider](float) { slider.GetWorld().System<SoundEffects>().Play("ui/slide-tick"); });
    if (options.onChange) slider.onChange.Bind(options.onChange);
    return slider;
}

}  // namespace ui
