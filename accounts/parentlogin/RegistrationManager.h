#pragma once

#include <map>

#include "engine/widgets/Button.h"
#include "shell/startup/RegistrationHandler.h"

namespace backend {
struct ParentProfile;
}
namespace engine {
class Label;
class Toggle;
}  // namespace engine
namespace ui {
class ProgressBar;
}

namespace accounts {

class ActivateEmailPopup;
class ChildForm;
class CredentialForm;
class FlowPage;
class PageSwitcher;

/// The older registration, in two steps: the parent's account, then the first child. Between them the parent follows a
/// link in a mail.
class RegistrationManager final : public shell::RegistrationHandler {
public:
    enum class RegStep { SocialLogin, EditLocalChild };

    std::map<RegStep, engine::SceneSignal<>> OnStepChange;
    engine::SceneSignal<> onLoginPress;  // the parent has an account
    engine::SceneSignal<> onReadyToMain;

    engine::Ref<PageSwitcher> panels;
    engine::Ref<FlowPage> parentPanel, childPanel;
    engine::Ref<ui::ProgressBar> progress;
    engine::Ref<CredentialForm> form;
    engine::Ref<engine::Toggle> newsLetterToggle;
    engine::Ref<engine::Button> signInButton, loginButton;
    engine::Ref<engine::Label> legalText;
    engine::Ref<engine::Object> waitOverlay;
    engine::Ref<ActivateEmailPopup> activation;
    engine::Ref<ChildForm> childForm;

    void InitialSetup(const std::function<void()>& onSuccess) override;
    void StartFlow();
    void GoToStep(RegStep step);
    /// A parent has followed the link while the login was shown.
    void OnUserActivatedFromLogin();
    RegStep CurrentStep() const { return currentStep_; }

private:
    void OnCreate() override;
    void Show();
    void Hide();
    void GoBack();
    void OnSignIn();
    void SetWaiting(bool waiting);
    engine::Routine<> AddFirstChild();
    FlowPage& PanelOf(RegStep step) const;

    RegStep currentStep_ = RegStep::SocialLogin;
};

}  // namespace accounts
