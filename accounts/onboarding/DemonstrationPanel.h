#pragma once

#include "engine/core/Component.h"

namespace engine {
class Button;
class Object;
}  // namespace engine
namespace shell {
class BaseVideoPlayer;
}

namespace accounts {

/// A film over the whole page, which shows a parent what the child would like to do.
class DemonstrationPanel final : public engine::Component {
public:
    engine::Ref<shell::BaseVideoPlayer> player;
    engine::Ref<engine::Button> backButton;

    void Activate();
    void Deactivate();

private:
    void OnCreate() override;
};

/// Closed at first.
DemonstrationPanel& AddDemonstration(engine::Object& page);

}  // namespace accounts
