#pragma once

#include <array>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {
class Object;
}

namespace OneLine {

class GameColorManager;

/// The bed of soil and the wooden frame around the lawn.
class GameBoardFrameSetup final : public engine::Component {
public:
    engine::Ref<engine::Object> shadow, soil;
    std::array<engine::Ref<engine::Object>, 2> posts, beams, corners;  // from the lower left corner

    void SetupBoardFrame(engine::Vec2 board, float cell);
};

/// The soil lies in `below`, the frame on top of `above`.
GameBoardFrameSetup& AddFrame(engine::Object& below, engine::Object& above, GameColorManager& colors);

}  // namespace OneLine
