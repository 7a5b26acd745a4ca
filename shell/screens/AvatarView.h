#pragma once

#include <functional>

#include "engine/core/Object.h"

namespace backend {
struct ChildProfile;
}

namespace shell {

/// A child's figure on a screen, and the rooms in which it is dressed.
class AvatarView {
public:
    virtual ~AvatarView() = default;

    /// Shows the child as it wants to look now; without a choice, as everybody begins.
    virtual void Show(const backend::ChildProfile& child) = 0;
    virtual void Cheer() = 0;
};

/// Makes figures for screens that stand below the folder of avatars: world.System<AvatarViews>(). Without a maker, a
/// screen shows Quilly.
struct AvatarViews final {
    /// Its feet stand in the middle of the lower edge of the place that it gets.
    std::function<AvatarView&(engine::Object& parent, float height)> make;
};

}  // namespace shell
