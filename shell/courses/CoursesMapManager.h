#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "shell/courses/SubjectProgress.h"
#include "shell/screens/CoursesMap.h"

namespace engine {
class Label;
}
namespace ui {
class ListStickinessController;
}

namespace shell {

class CompleteScreen;
class CourseBoardScript;
class LessonExplanationPanel;
class LessonsBlockScript;
class ProfileProgressPopup;

/// The way through a subject: one course after the other, each a road with five lessons.
class CoursesMapManager final : public engine::Component, public CoursesMap {
public:
    static constexpr char kTypeName[] = "shell::CoursesMapManager";

    engine::Ref<engine::Object> map;                   // all that is seen
    engine::Ref<engine::Object> farPlace, frontPlace;  // the subject's, behind and before the courses
    engine::Ref<ui::ListStickinessController> list;
    engine::Ref<engine::Object> courseNumberBase;
    engine::Ref<engine::Label> courseNumberText, courseName;
    engine::Ref<ProfileProgressPopup> scorePopup;
    engine::Ref<CompleteScreen> courseComplete;

    void Init(const std::shared_ptr<backend::ChildProfile>& child, const backend::SubjectInfo& subject) override;
    void Show() override;
    void Hide() override;
    void InstructionPanelShow(const std::vector<backend::InstructionInfo>& pages, const std::string& title,
                              int lessonIndex) override;
    void ApproveAndOpenNewLesson() override { ShowNews(); }
    void UpdateChallengeGems(const std::string&, int) override { ShowNews(); }
    void UpdateCurrentUserXPState() override;
    void ShowScoreGain(double secondsToWait, int experience, int stars, bool isChallenge) override;
    void ShowCourseCompleteScreen() override;
};

}  // namespace shell
