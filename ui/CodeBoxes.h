#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace engine {
class Label;
class TextField;
}  // namespace engine

namespace ui {

/// Boxes for the letters of a code that came by mail. A tap on a box that is filled takes back its letter and those
/// after it.
class CodeBoxes final : public engine::Component, public engine::PressHandler {
public:
    engine::Ref<engine::TextField> field;
    std::vector<engine::Ref<engine::Label>> letters;

    engine::SceneSignal<const std::string&> onFull;  // it can be sent

    void Clear();
    void SetInteractable(bool interactable);

private:
    void OnCreate() override;
    void OnPress(const engine::Touch& touch) override;
    void Show();
};
CodeBoxes& Code(engine::Object& parent, int letters = 4);

}  // namespace ui
