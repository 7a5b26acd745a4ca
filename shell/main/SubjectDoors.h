#pragma once

#include "engine/core/Component.h"
#include "shell/screens/Spaces.h"

namespace engine {
class Scene;
}

namespace shell {

/// A door for each subject, on the meadow of the main scene.
class SubjectDoors final : public engine::Component, public Spaces {
public:
    void ShowSpaces(const std::shared_ptr<backend::ChildProfile>& child) override;
    void HideSpaces() override;
    void ResetSpaces() override { HideSpaces(); }
};

/// Hidden at first. `hasProfile`: one can go back to a child's own page.
void BuildSubjectDoors(engine::Scene& scene, bool hasProfile);

}  // namespace shell
