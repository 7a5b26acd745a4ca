#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Keys.h"

namespace engine {
class TextField;
}

namespace ui {

/// Leads through the fields of a form: Tab goes to the next one, Return to the first that is empty, and once all are
/// filled it finishes the form.
class InputFieldSequencer final : public engine::Component {
public:
    std::vector<engine::Ref<engine::TextField>> inputFields;
    engine::Key endKey = engine::Key::Return, advanceKey = engine::Key::Tab;
    bool isSequential = false;  // on: no field can be filled before those ahead of it
    engine::SceneSignal<const std::vector<std::string>&> OnFinish;  // the texts of all fields

    void StartSequence();
    void SelectNextField();
    void ClearFields();

private:
    void OnCreate() override;
    void OnKey(engine::Key key);
    void DetectSelect(std::size_t index);
    void TryAdvanceSequence();
    /// The number of fields when all are filled.
    std::size_t FirstEmptyField() const;

    std::size_t indexOnFields_ = 0;
    bool active_ = false;  // one of the fields has been chosen, and the form is not finished
};

}  // namespace ui
