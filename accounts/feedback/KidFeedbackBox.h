#pragma once

#include <string>

#include "engine/core/Component.h"

namespace backend {
struct ChildProfile;
}
namespace engine {
class Button;
class Object;
}  // namespace engine

namespace accounts {

/// The postbox that opens the feedback. It glows and breathes until the child has tapped it once.
class KidFeedbackBox final : public engine::Component {
public:
    engine::Ref<engine::Button> boxButton;
    engine::Ref<engine::Object> glowBackground;

    void SetUpBox(const backend::ChildProfile& child);

private:
    void OnCreate() override;
    void ShowPressed(bool pressed);

    std::string preference_;
};

KidFeedbackBox& AddFeedbackBox(engine::Object& parent);

}  // namespace accounts
