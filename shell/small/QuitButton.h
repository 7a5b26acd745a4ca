#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
}

namespace shell {

/// Beside a button that ends the app, for desktops. It is hidden unless the scene wants it.
class QuitButton final : public engine::Component {
public:
    engine::Ref<engine::Button> bt;
    bool isWanted = false;
    engine::SceneSignal<> OnQuitPress;

    void QuitGame();

private:
    void OnCreate() override;
};

}  // namespace shell
