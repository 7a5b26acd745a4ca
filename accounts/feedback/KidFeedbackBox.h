#pragma once

#include <string>

#include "engine/core/Component.h"

namespace backend {
struct ChildProfile;
}
namespace engine {
class Object;
}

namespace accounts {

/// On the letterbox that opens the feedback, beside a BreathAnimation. It glows and breathes until the child has
/// pressed it once.
class KidFeedbackBox final : public engine::Component {
public:
    engine::Ref<engine::Object> glowBackground;

    void SetUpBox(const backend::ChildProfile& child);
    void Press();

private:
    void ShowPressed(bool pressed);

    std::string preference_;
};

}  // namespace accounts
