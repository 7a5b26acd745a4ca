#pragma once

#include "engine/core/World.h"

namespace backend {

/// Brings an object that reads aloud into a scene.
class TTSInitializer final : public engine::Component {
public:
    engine::Template controller;

private:
    void OnStart() override { engine::Copy(controller, GetObject()); }
};

}  // namespace backend
