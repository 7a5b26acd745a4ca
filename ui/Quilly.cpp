#include "ui/Quilly.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Picture.h"

namespace ui {
using namespace engine;
namespace {

Object& AddPart(Object& bird, const char* picture, Vec2 pivot = {0.5f, 0}) {
    Object& part = bird.Add(picture);
    part.GetTransform().SetPivot(pivot).SetAnchor(pivot).SetSize(bird.GetTransform().Size());
    part.Add<Picture>().SetSprite(picture).touchable = false;
    return part;
}

}  // namespace

void Quilly::OnStart() {
    Scale(*body, Vec2{1.02f, 0.975f}, 1.1).SetEase(Ease::InOutSine).Swing();
    StartRoutine(Blink());
}

Routine<> Quilly::Blink() {
    for (;;) {
        co_await Seconds(GetWorld().random.Between(1.5f, 5));
        eyes->SetActive(false);
        closedEyes->SetActive(true);
        co_await Seconds(0.13);
        eyes->SetActive(true);
        closedEyes->SetActive(false);
    }
}

void Quilly::Hop() {
    hop_.Finish();
    const Vec2 ground = GetTransform().Position();
    hop_ = Sequence(*this)
               .Append(Scale(GetObject(), Vec2{1.1f, 0.85f}, 0.1))
               .Append(Move(GetObject(), ground + Vec2{0, 70}, 0.2))
               .Join(Scale(GetObject(), Vec2{0.95f, 1.08f}, 0.2))
               .Append(Move(GetObject(), ground, 0.18).SetEase(Ease::InQuad))
               .Append(Scale(GetObject(), 1, 0.3).SetEase(Ease::OutBack));
}

void Quilly::Wave() {
    wave_.Finish();
    wave_ = Sequence(*this)
                .Append(Turn(*rightWing, 110, 0.2))
                .Append(Turn(*rightWing, 70, 0.15).SetEase(Ease::InOutSine).Swing(6))
                .Append(Turn(*rightWing, 0, 0.25));
}

Quilly& AddQuilly(Object& parent, float width) {
    BuildScope building(parent.GetWorld());
    Object& bird = parent.Add("Quilly");
    bird.GetTransform().SetSize({width, width}).SetPivot({0.5f, 0}).SetDirection(Direction::LeftToRight);
    bird.Add<Picture>().SetAlpha(0);  // what a finger meets
    AddPart(bird, "quilly/feet");
    Object& body = bird.Add("Body");
    body.GetTransform().SetPivot({0.5f, 0.1f}).SetAnchor({0.5f, 0.1f}).SetSize({width, width});
    Quilly& quilly = bird.Add<Quilly>();
    quilly.body = body;
    AddPart(body, "quilly/body");
    quilly.eyes = AddPart(body, "quilly/eyes");
    quilly.closedEyes = AddPart(body, "quilly/eyes-closed");
    quilly.closedEyes->SetActive(false);
    AddPart(body, "quilly/beak");
    quilly.rightWing = AddPart(body, "quilly/wing-right", {0.79f, 0.44f});
    quilly.leftWing = AddPart(body, "quilly/wing-left", {0.21f, 0.44f});
    return quilly;
}

}  // namespace ui
