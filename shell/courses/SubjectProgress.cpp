#include "shell/courses/SubjectProgress.h"

#include "backend/progress/LessonProgressManager.h"

namespace shell {

using backend::LessonState;

std::vector<SubjectProgress::Place> SubjectProgress::AllIn(LessonState state) const {
    std::vector<Place> places;
    for (int course = 0; course < int(Courses().size()); ++course)
        for (int lesson = 0; const auto& info : Courses()[std::size_t(course)].LessonList) {
            const bool isInState = lessons_.GetState(Number(), course + 1, lesson + 1) == state;
            if (!info.blocked && isInState) places.push_back({course, lesson});
            ++lesson;
        }
    return places;
}

LessonLook SubjectProgress::LookOf(int course, int lesson) const {
    if (Courses()[std::size_t(course)].LessonList[std::size_t(lesson)].blocked) return LessonLook::ComingSoon;
    const LessonState state = lessons_.GetState(Number(), course + 1, lesson + 1);
    if (state == LessonState::Approved) return LessonLook::Done;
    if (state != LessonState::Open) return LessonLook::Locked;
    return AllIn(LessonState::Open).back() == Place{course, lesson} ? LessonLook::Next : LessonLook::Open;
}

int SubjectProgress::GemsOf(int course) const { return lessons_.GetStars(Number(), course + 1); }

int SubjectProgress::CurrentCourse() const {
    if (const auto open = AllIn(LessonState::Open); !open.empty()) return open.back().course;
    const auto done = AllIn(LessonState::Approved);
    return done.empty() ? 0 : done.back().course;
}

}  // namespace shell
