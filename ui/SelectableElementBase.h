#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
}

namespace ui {

/// One of several things of which some are chosen. A tap on its button chooses it, and so does a double tap.
class SelectableElementBase : public engine::Component {
public:
    engine::SceneSignal<> OnSelect, OnUnselect;
    engine::Ref<engine::Object> unselectedVisuals, selectedVisuals;
    engine::Ref<engine::Button> selectButton;
    bool canDeselectOnPress = false;

    bool Selected() const { return selected_; }
    bool Interactable() const;
    void SetInteractable(bool interactable);

    virtual void SetSelect(bool select);
    virtual void Select() { SetSelect(true); }
    virtual void Unselect() { SetSelect(false); }
    virtual void SwitchSelect() { SetSelect(!selected_); }

protected:
    void OnCreate() override;

private:
    bool selected_ = false;
};

}  // namespace ui
