#pragma once

#include "avatar/talks/ConvoManager.h"
#include "shell/screens/StudyBuddies.h"

namespace avatar {

/// The child's own buddy, who helps with a few words in the main scene.
class StudyBuddy final : public engine::Component, public shell::StudyBuddies {
public:
    engine::Ref<ConvoManager> talk;

    bool ShowMessage(const std::shared_ptr<backend::ChildProfile>& child, const std::string& message,
                     std::function<void()> onEnd, bool addCancelButton) override;
    void Hide() override { talk->EndConvo(); }
};

void BuildStudyBuddy(engine::Scene& scene);

}  // namespace avatar
