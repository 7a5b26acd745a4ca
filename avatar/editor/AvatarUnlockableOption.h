#pragma once

#include "backend/progress/Item.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
}

namespace avatar {

class AvatarEditorOption;

/// Makes an option one that has to be earned: locked at first, then packed in a parcel, and free once that is open.
class AvatarUnlockableOption final : public engine::Component {
public:
    engine::Ref<engine::Object> lockObject;
    engine::Ref<engine::Button> unlockButton;  // the parcel, which covers it all

    /// The child has seen the parcel open.
    engine::Signal<backend::Item&> OnUnlocked;

    /// None: it is free.
    void Initialize(const engine::Ref<backend::Item>& item);

private:
    void OnCreate() override;
    void SetUnlockableState();
    void Unlock();

    engine::Ref<backend::Item> linkedItem_;
    engine::Tween unpacking_;
};

AvatarUnlockableOption& AddUnlockable(AvatarEditorOption& option);

}  // namespace avatar
