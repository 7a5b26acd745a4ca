#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace backend {
class Item;
}

namespace hub {

/// Something in a room that is there once the child has earned an item.
class UnlockableExtra final : public engine::Component {
public:
    std::string itemID;
    engine::SceneSignal<> OnShow, OnHide;

    /// Follows the child's item from now on. Without one it stays as it is.
    void SetItem(backend::Item* item);

private:
    void HandleItemState();

    engine::Ref<backend::Item> linkedItem_;
};

}  // namespace hub
