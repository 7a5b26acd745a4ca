#pragma once

#include "engine/bodies/Collider.h"
#include "engine/core/Component.h"

namespace minigames::FallingObjects {

class Spawner;

/// Lies below the ground and takes back every picture that nobody has caught.
class ObjectCatcher final : public engine::Component, public engine::ContactHandler {
public:
    engine::Ref<Spawner> spawner;

private:
    void OnContactBegin(engine::Collider& own, engine::Collider& other) override;
};

}  // namespace minigames::FallingObjects
