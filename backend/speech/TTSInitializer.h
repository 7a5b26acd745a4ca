#pragma once

#include "backend/speech/TTSController.h"
#include "engine/core/World.h"

namespace backend {

/// Brings an object that reads aloud into a scene, unless there is one: two would speak at once.
class TTSInitializer final : public engine::Component {
public:
    engine::Template controller;

private:
    void OnStart() override {
        if (!GetWorld().Find<TTSController>()) engine::Copy(controller, GetObject().GetScene().Add("Reader"));
    }
};

}  // namespace backend
