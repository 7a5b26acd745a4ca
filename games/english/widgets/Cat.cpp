#include "games/english/widgets/Cat.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Picture.h"
#include "ui/Picture.h"

namespace english {
using namespace engine;

void Cat::OnEnable() {
    GetTransform().SetScale(1);
    breath_ = Scale(*this, {0.992f, 1.014f}, 1.4).SetEase(Ease::InOutSine).Swing();
}

void Cat::Set(const std::string& pose) {
    StopRoutine(reaction_);
    pose_ = pose;
    Show(pose);
}

void Cat::React(const std::string& pose) {
    StopRoutine(reaction_);
    reaction_ = StartRoutine(ShowFor(pose, 0.9));
}

Routine<> Cat::ShowFor(std::string pose, double seconds) {
    Show(pose);
    co_await Seconds(seconds);
    Show(pose_);
}

void Cat::Show(const std::string& pose) {
    look->SetSprite("cat/" + pose);
    hop_.Finish();
    hop_ = PunchScale(*look, {-0.03f, 0.05f}, 0.4, {.vibrations = 3, .elasticity = 0.5f});
}

Cat& AddCat(Object& parent, const std::string& pose, Vec2 feet, float height) {
    // In all pictures she is 480 of 520 high, and her feet are at the same place.
    constexpr float kPicture = 520, kEars = 480;
    constexpr Vec2 kFeet{205 / kPicture, 20 / kPicture};
    Object& object = parent.Add("Cat");
    object.GetTransform().SetPosition(feet);
    Cat& cat = object.Add<Cat>();
    cat.look = ui::Picture(object, "cat/" + pose, {.name = "Look", .pivot = kFeet, .width = height * kPicture / kEars});
    cat.Set(pose);
    return cat;
}

}  // namespace english
