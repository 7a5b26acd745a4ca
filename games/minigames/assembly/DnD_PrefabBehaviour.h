#pragma once

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Geometry.h"

namespace minigames::DragAndDrop {

/// One piece. Behind it lie its white rim and its shadow; those of all joined pieces lie behind all of them, so that no
/// line is seen between two.
class DnD_PrefabBehaviour final : public engine::Component {
public:
    engine::Ref<engine::Object> rim, shadow;

    void SetMySprite(const engine::Sprite& sprite, engine::Vec2 size);
    void SetPlace(engine::Vec2 place);
    void SetLifted(bool lifted);
};

}  // namespace minigames::DragAndDrop
