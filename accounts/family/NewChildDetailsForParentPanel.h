#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
class Object;
}  // namespace engine
namespace ui {
class Popup;
}  // namespace ui

namespace accounts {

class ChildForm;

/// Here a parent says who the new child is. The panel is locked while the child is being added, and stays open if that
/// fails.
class NewChildDetailsForParentPanel final : public engine::Component {
public:
    engine::Signal<const std::string&, const std::string&> OnNextClick;  // name, birth date such as 2018-01-01
    engine::Ref<ui::Popup> popup;
    engine::Ref<ChildForm> form;
    engine::Ref<engine::Button> nextButton, closeButton;

    /// Suggests who it may be.
    void FillIn(const std::string& name, const std::string& birthYear);
    /// The child couldn't be added: the parent may try again.
    void ShowFailure();

private:
    void OnCreate() override;
    void ShowState();
    void Confirm();
};

/// Opens it.
NewChildDetailsForParentPanel& OpenNewChildDetails(engine::Object& page);

}  // namespace accounts
