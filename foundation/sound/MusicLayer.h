#pragma once

#include "engine/core/Component.h"

namespace foundation {

/// Plays the Speaker beside it in time with the scene's music clock: from the first beat, or, when it is shown later,
/// from where the music has come by then. So the layers of one tune stay together to the sample. Belongs below the
/// clock's music holder.
class MusicLayer final : public engine::Component {
private:
    void OnEnable() override;
};

}  // namespace foundation
