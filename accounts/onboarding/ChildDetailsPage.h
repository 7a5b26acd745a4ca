#pragma once

#include <string>
#include <vector>

#include "accounts/flow/FlowPage.h"

namespace engine {
class TextField;
}
namespace ui {
class SelectableElementBase;
}

namespace accounts {

/// Asks for the first child. It is added to the parent's account; without one it is the child of this device. What was
/// played here before the account goes with it.
class ChildDetailsPage final : public InputPage {
public:
    static constexpr char kTypeName[] = "accounts::ChildDetailsPage";

    engine::Ref<engine::TextField> nameField;
    engine::Ref<engine::Object> years;
    std::vector<engine::Ref<ui::SelectableElementBase>> birthYears;  // the objects have the years' names

    void OnPageEnter() override;
    void OnConfirm() override;

private:
    std::string Name() const;
    std::string Year() const;
    void KeepOnDevice();
    void AddToAccount();
};

}  // namespace accounts
