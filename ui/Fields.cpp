#include "ui/Fields.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Label.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kFieldHeight = 148, kFieldMargin = 48, kEyeRoom = 120;

Picture& AddPicture(Object& parent, const char* name, const char* sprite) {
    Picture& picture = parent.Add(name).Add<Picture>();
    picture.SetSprite(sprite).touchable = false;
    return picture;
}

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
        GetObject().Get<Picture>()->SetColor(Lerp(color::line, color::leaf, place));
    }

    Tween sliding_;
};

void AddEye(engine::TextField& field) {
    engine::Button& eye = IconButton(field, {.name = "Eye", .icon = "ui/eye", .tone = {{0, 0, 0, 0}, color::inkSoft}});
    eye.GetTransform().SetAnchor({1, 0.5f}).SetPosition({-kEyeRoom / 2 - 14, 0});
    Picture* sign = eye.GetObject().FindBelow("Icon")->Get<Picture>();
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
    object.Add<Picture>().SetSprite("ui/field").SetMode(Picture::Mode::Sliced);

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
    Picture& track = object.Add<Picture>();
    track.SetSprite("ui/toggle-track").touchMargin = 30;
    engine::Toggle& toggle = object.Add<engine::Toggle>();
    toggle.SetSilently(options.on);
    object.Add<ToggleLook>().knob = AddPicture(object, "Knob", "ui/toggle-knob").GetObject();
    if (options.onChange) toggle.onChange.Bind(options.onChange);
    return toggle;
}

engine::Slider& Slider(Object& parent, const SliderOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    object.GetTransform().SetSize({options.width, 100});
    Picture& area = object.Add<Picture>();  // what the finger meets; not seen
    area.SetAlpha(0);
    area.touchMargin = 30;

    Picture& track = AddPicture(object, "Track", "ui/slider-track");
    track.SetMode(Picture::Mode::Sliced);
    const float height = track.GetTransform().Size().y;
    track.GetTransform().SetAnchors({0, 0.5f}, {1, 0.5f}).SetSize({0, height});
    Picture& fill = AddPicture(track, "Fill", "ui/slider-fill");
    fill.SetMode(Picture::Mode::Sliced).SetColor(color::grape);
    fill.GetTransform().SetSize({});
    Picture& knob = AddPicture(object, "Knob", "ui/slider-knob");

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
