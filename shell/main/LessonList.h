#pragma once

#include "engine/core/Component.h"
#include "shell/screens/CoursesMap.h"

namespace engine {
class Scene;
}

namespace shell {

/// The lessons of a subject's first course, one below another.
class LessonList final : public engine::Component, public CoursesMap {
public:
    void Init(const std::shared_ptr<backend::ChildProfile>& child, const backend::SubjectInfo& subject) override;
    void Show() override;
    void Hide() override;
    void InstructionPanelShow(const std::vector<backend::InstructionInfo>&, const std::string&, int) override {
        OnInstructionsPlayClick.Raise();
    }
    void ApproveAndOpenNewLesson() override { Fill(); }
    void UpdateChallengeGems(const std::string&, int) override { Fill(); }
    void UpdateCurrentUserXPState() override {}
    void ShowScoreGain(double, int, int, bool) override {}
    void ShowCourseCompleteScreen() override { OnCourseCompleteUpdate.Raise(); }

private:
    void Fill();

    const backend::SubjectInfo* subject_ = nullptr;
};

void BuildLessonList(engine::Scene& scene);

}  // namespace shell
