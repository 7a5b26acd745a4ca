#pragma once

#include <string>
#include <vector>

#include "accounts/children/ChildList.h"
#include "accounts/gates/BaseParentalGate.h"
#include "engine/touch/Keys.h"
#include "shell/screens/ChildSelection.h"

namespace engine {
class Scene;
}
namespace foundation {
class GDPRPopupHandler;
}

namespace accounts {

class DeleteChildPopup;
class NewChildDetailsForParentPanel;
class SelectChildTopBar;
class UserSettingPanelScript;

/// "Who's playing?" A parent chooses among the children; a teacher first opens a class. New children and the settings
/// lie behind a gate.
class ChildSelectionPanelManager final : public engine::Component, public shell::ChildSelection {
public:
    static constexpr char kTypeName[] = "accounts::ChildSelectionPanelManager";

    engine::Ref<engine::Object> content;  // all that is shown and hidden
    engine::Ref<SelectChildTopBar> selectChildTopBar;
    engine::Ref<ChildList> childList;
    engine::Ref<NamePages> classList;
    engine::Ref<UserSettingPanelScript> userSettingPanel;
    engine::Ref<foundation::GDPRPopupHandler> consentPopup;

    bool IsInitiated() const override { return isInitiated_; }
    void Init(bool firstTime, backend::AccountManager& account, const backend::OrganisationLayer& family) override;
    void ApproveChildDetails(const std::vector<Child>& children) override;
    void ShowError() override;
    void ShowRegistrationPanel() override;
    void HideRegistrationPanel() override;
    void SetAllInteractable(bool interactable) override;
    void UpdateChild(const Child& child) override;
    void SetCheckInfoState(std::optional<foundation::ErrorType> error, const std::string& message) override;
    void UserDeleteApproved(bool deleted) override;

private:
    void OnCreate() override;

    // What is listed.
    void ShowFamily();
    void ShowClasses();
    void OpenClass(const backend::OrganisationLayer& pupils);

    // Choosing.
    void Choose(const Child& child);
    void AskPassword(const Child& child);
    void OfferPassword(const Child& child);

    // What is for parents only.
    void PassGate(BaseParentalGate& (*open)(engine::Object& page), std::function<void()> onPassed);
    void ShowSettingPanel();
    void ShowNewProfileFlow();
    void AskToDelete(const Child& child);
    /// The phone's back button.
    void OnKey(engine::Key key);

    engine::Ref<backend::AccountManager> account_;
    std::vector<backend::OrganisationLayer> classes_;  // of a school
    std::vector<Child> children_;                      // of a family
    bool isInitiated_ = false;
    engine::Ref<BaseParentalGate> gate_;
    engine::Ref<NewChildDetailsForParentPanel> newChild_;
    engine::Ref<DeleteChildPopup> deletion_;
};

void BuildChildSelection(engine::Scene& scene);

}  // namespace accounts
