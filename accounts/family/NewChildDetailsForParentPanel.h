#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
class Object;
class TextField;
}  // namespace engine
namespace ui {
class Popup;
class SelectableElementBase;
}  // namespace ui

namespace accounts {

/// Here a parent says who the new child is. It stays, locked, until the child is there or couldn't be added.
class NewChildDetailsForParentPanel final : public engine::Component {
public:
    engine::Signal<const std::string&, const std::string&> OnNextClick;  // name, birth date such as 2018-01-01
    engine::Ref<ui::Popup> popup;
    engine::Ref<engine::TextField> nameInput;
    std::vector<engine::Ref<ui::SelectableElementBase>> yearInput;  // the objects have the years' names
    engine::Ref<engine::Button> nextButton, closeButton;

    /// Without white space around it.
    std::string ChildName() const;
    /// Empty while no year is chosen.
    std::string ChildDate() const;

    /// The child couldn't be added: the parent may try again.
    void ShowFailure();

private:
    void OnCreate() override;
    void ShowState(bool typing);
    void Confirm();
};

/// Opens it.
NewChildDetailsForParentPanel& OpenNewChildDetails(engine::Object& page);

}  // namespace accounts
