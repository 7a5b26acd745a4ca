#pragma once

#include "backend/progress/Item.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/motion/Tween.h"

namespace engine {
class Button;
}

namespace avatar {

/// A sticker or a title to choose from: still missing, packed in a parcel, or there. A tap unpacks it or chooses it.
class ItemSelectElement final : public engine::Component {
public:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Object> lockObject;    // seen while it is missing
    engine::Ref<engine::Object> unlockObject;  // the parcel
    engine::Ref<engine::Object> face;          // the thing itself
    engine::Ref<engine::Object> chosenMark;

    engine::Signal<> OnSelected;

    /// None is "nothing", which everybody has.
    void Initialize(backend::Item* item);
    void SetSelect(bool selected);

private:
    void OnCreate() override;
    void SetVisualState();
    backend::Item::State GetItemState() const;
    void Press();
    void Unlock();

    engine::Ref<backend::Item> linkedItem_;
    engine::Tween unpacking_;
};

}  // namespace avatar
