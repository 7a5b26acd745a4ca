#pragma once

#include "engine/bodies/Collider.h"
#include "engine/core/Component.h"

namespace minigames::FallingObjects {

class GameManager;

/// A side of the catcher: what touches it is caught at once.
class PlayerSideCollider final : public engine::Component, public engine::ContactHandler {
public:
    engine::Ref<GameManager> game;

private:
    void OnContactBegin(engine::Collider& own, engine::Collider& other) override;
};

}  // namespace minigames::FallingObjects
