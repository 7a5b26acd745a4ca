#pragma once

#include <string>

#include "engine/core/Component.h"

namespace engine {
class Button;
class Toggle;
}  // namespace engine
namespace ui {
class LanguageText;
class Popup;
}  // namespace ui

namespace foundation {

/// Lets the parent decide what the app may keep and record. Sits on its popup.
class GDPRPopupHandler final : public engine::Component {
public:
    static constexpr char kTypeName[] = "foundation::GDPRPopupHandler";

    engine::Ref<ui::Popup> popup;
    engine::Ref<ui::LanguageText> text;
    engine::Ref<engine::Object> voiceRow;  // hidden where the app doesn't listen
    engine::Ref<engine::Toggle> voiceRecording, dataCollection;
    engine::Ref<engine::Button> saveButton;
    std::string place;  // where in the app it opens, for analytics

    /// Nothing happens where the backend wants no popup.
    void EnablePopup();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnSaveConfirm();
    void SetInteractable(bool interactable);
};

}  // namespace foundation
