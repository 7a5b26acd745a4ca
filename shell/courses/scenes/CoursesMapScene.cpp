#include "shell/courses/scenes/CoursesMapScene.h"

#include "backend/requests/RequestCaller.h"
#include "backend/speech/TTSInitializer.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Group.h"
#include "shell/courses/CompleteScreen.h"
#include "shell/courses/CoursesMapManager.h"
#include "shell/courses/ProfileProgressPopup.h"
#include "shell/courses/SubjectPlace.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/ListStickinessController.h"
#include "ui/Page.h"
#include "ui/Picture.h"

namespace shell {
using namespace engine;
namespace {

Object& AddLayer(Object& parent, const char* name) {
    Object& layer = parent.Add(name);
    layer.GetTransform().Stretch();
    return layer;
}

Object& AddHill(Object& ground) {
    Object& hill = ground.Add("Hill");
    hill.GetTransform().SetSize({kPlaceWidth, Canvas::kLandscape.y});
    return hill;
}

/// The large leaves in front hide no lesson.
void AddPlace(Object& map, CoursesMapManager& manager) {
    Object& behind = AddGround(map, "Behind");
    manager.farPlace = AddLayer(behind, "Far");
    manager.roads = AddLayer(AddHill(behind), "Roads");
    manager.frontPlace = AddLayer(map, "Front");
}

/// The subject, the number of the course and its name, beside the way back.
void AddCourseSign(Object& map, CoursesMapManager& manager) {
    constexpr float kHeight = 144, kNumber = 120;
    Row& sign = map.Add("CourseSign").Add<Row>();
    sign.GetTransform().SetSize({kHeight, kHeight}).SetPivot({0, 0.5f});
    ui::PlaceInCorner(sign, ui::Corner::TopStart, {236, 120});
    sign.margins = {36, 0, 64, 0};
    sign.spacing = 22;
    sign.fitWidth = true;
    sign.GetObject().Add<ui::Slab>().SetLook(ui::slab::pill);

    manager.subjectPicture = ui::Picture(sign, "", {.name = "Subject", .box = {108, 108}});
    Object& number = sign.GetObject().Add("Number");
    number.GetTransform().SetSize({kNumber, kNumber});
    manager.courseNumberBase = number.Add<ui::Slab>();
    manager.courseNumberText = ui::Text(number, {.size = 64,
                                                 .font = ui::FontType::Black,
                                                 .color = ui::color::paper,
                                                 .align = TextAlign::Center,
                                                 .wrap = false});
    manager.courseNumberText->GetTransform().SetSize({kNumber, kNumber});
    manager.courseName = ui::Text(sign, {.name = "CourseName", .size = 64, .font = ui::FontType::Black, .wrap = false});
}

}  // namespace

void BuildCoursesMap(Scene& scene) {
    Object& page = ui::Page(scene, "CoursesMap", Canvas::kLandscape);
    CoursesMapManager& manager = page.Add<CoursesMapManager>();
    Object& map = AddLayer(page, "Map");
    manager.map = map;
    map.Add<Group>();
    AddPlace(map, manager);

    Object& lessons = AddLayer(map, "Lessons");
    manager.lessons = lessons;
    manager.list = ui::PagedList(AddHill(AddGround(lessons, "Ahead")), "Courses");
    manager.list->ground = manager.roads;
    AddCourseSign(lessons, manager);
    ui::CornerButton(
        lessons, ui::Corner::TopStart,
        {.name = "Back", .icon = "ui/back", .onClick = [&manager] { manager.OnReturnToSubjectsButtonClick(); }})
        .GetObject()
        .Add<ui::BackKey>();
    if (backend::RequestCaller::Instance()) page.Add<backend::TTSInitializer>().controller = backend::MakeSpeech;
    manager.scorePopup = AddScore(lessons);
    manager.courseComplete = AddCompleteScreen(map);
    map.SetActive(false);
}

}  // namespace shell
