#include "shell/main/LessonList.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "ui/Buttons.h"
#include "ui/Corners.h"
#include "ui/Page.h"

namespace shell {
using namespace engine;

void LessonList::Init(const std::shared_ptr<backend::ChildProfile>&, const backend::SubjectInfo& subject) {
    subject_ = &subject;
    Fill();
}

void LessonList::Fill() {
    Object& list = *GetObject().FindBelow("List", true);
    list.DestroyChildren();
    BuildScope building(GetWorld());
    const backend::CourseInfo& course = subject_->CoursesInfoList.front();
    for (const backend::LessonInfo& lesson : course.LessonList) {
        const bool passed = lesson.State == backend::LessonState::Approved;
        ui::Button(list, {.name = "Lesson" + std::to_string(lesson.MyIndex + 1),
                          .text = lesson.Title,
                          .icon = passed ? "ui/check" : "ui/play",
                          .onClick = [this, &course,
                                      &lesson] { OnLessonSelected.Raise(course, lesson, lesson.MyIndex, true); }})
            .SetInteractable(lesson.State != backend::LessonState::Locked);
    }
}

void LessonList::Show() { GetObject().SetActive(true); }

void LessonList::Hide() { GetObject().SetActive(false); }

void BuildLessonList(Scene& scene) {
    Object& page = ui::Page(scene, "LessonList", Canvas::kLandscape);
    page.SetActive(false);
    Column& list = page.Add("List").Add<Column>();
    list.fitWidth = list.fitHeight = true;
    list.spacing = 16;
    LessonList& lessons = page.Add<LessonList>();
    ui::CornerButton(page, ui::Corner::TopStart,
                     {.name = "Back", .icon = "ui/back", .tone = ui::tone::plain, .onClick = [&lessons] {
                          lessons.OnReturnToMainClick.Raise();
                      }});
}

}  // namespace shell
