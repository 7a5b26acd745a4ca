#pragma once

#include "engine/core/Component.h"

namespace foundation {
class SoundCaller;
}

namespace minigames::DragAndDrop {

/// Everything that is heard.
class DnD_AudioHandler final : public engine::Component {
public:
    static constexpr char kTypeName[] = "DragAndDrop::DnD_AudioHandler";

    engine::Ref<foundation::SoundCaller> musicMain, lift, drop, join, won;
};

}  // namespace minigames::DragAndDrop
