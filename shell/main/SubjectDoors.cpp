#include "shell/main/SubjectDoors.h"

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "ui/Corners.h"
#include "ui/Page.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace shell {
using namespace engine;
namespace {

constexpr float kApart = 366;

struct Door {
    const char *subject, *picture;
};
constexpr Door kDoors[]{{"Coding", "doors/coding"},
                        {"Math", "doors/math"},
                        {"Science", "doors/science"},
                        {"English", "doors/english"},
                        {"Space", "doors/space"}};

void AddDoor(SubjectDoors& doors, Object& page, const Door& door, float x) {
    constexpr Vec2 kFoot{0.5f, 0};
    Object& place = page.Add(std::string("Door") + door.subject);
    place.GetTransform().SetAnchor(kFoot).SetPivot(kFoot).SetPosition({x, 170}).SetSize({340, 480});
    place.Add<engine::Picture>().SetAlpha(0);  // takes the touches
    ui::Picture(place, "ui/foot-shadow", {.anchor = kFoot, .width = 440});
    ui::Picture(place, door.picture, {.anchor = kFoot, .pivot = kFoot});
    place.Add<ui::AnimatedButton>();
    place.Add<Button>().onClick.Bind(
        doors, [&doors, subject = std::string(door.subject)] { doors.OnSubjectDoorSelected.Raise(subject); });
}

}  // namespace

void SubjectDoors::ShowSpaces(const std::shared_ptr<backend::ChildProfile>&) { GetObject().SetActive(true); }

void SubjectDoors::HideSpaces() { GetObject().SetActive(false); }

void BuildSubjectDoors(Scene& scene, bool hasProfile) {
    Object& page = ui::Page(scene, "SubjectDoors", Canvas::kLandscape);
    page.SetActive(false);
    SubjectDoors& doors = page.Add<SubjectDoors>();
    float x = -kApart * 2;
    for (const Door& door : kDoors) {
        AddDoor(doors, page, door, x);
        x += kApart;
    }
    if (hasProfile)
        ui::CornerButton(page, ui::Corner::TopStart,
                         {.name = "Profile", .icon = "ui/home", .tone = ui::tone::plain, .onClick = [&doors] {
                              doors.OnProfileClick.Raise();
                          }});
}

}  // namespace shell
