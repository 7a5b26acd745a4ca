#pragma once

#include "engine/core/Component.h"

namespace engine {
class ClipPlayer;
}

namespace shell {

/// Shows and hides a popup that a ClipPlayer moves, by its triggers "isOn" and "isOff". Only the gallery has one.
class PopupDaily final : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> PopupAnimator;  // none: the one beside it

    /// The one that was there first.
    static PopupDaily* Instance() { return instance_.Get(); }

    void Show();
    void Hide();
    void UnActive();
    bool Visible() const { return visible_; }

private:
    void OnCreate() override;
    void OnEnable() override { Hide(); }

    static inline engine::Ref<PopupDaily> instance_;
    bool visible_ = false;
};

}  // namespace shell
