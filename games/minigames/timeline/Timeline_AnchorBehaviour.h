#pragma once

#include "engine/core/Component.h"

namespace minigames::Timeline {

class Timeline_PrefabBehaviour;

/// A place on the line. It knows what hangs on it.
class Timeline_AnchorBehaviour final : public engine::Component {
public:
    engine::Ref<Timeline_PrefabBehaviour> whoIsBlocking;

    bool IsBlocked() const { return bool(whoIsBlocking); }
};

}  // namespace minigames::Timeline
