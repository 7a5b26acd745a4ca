#include "games/minigames/falling/CameraHandler.h"

#include "engine/core/World.h"

namespace minigames::FallingObjects {
using namespace engine;

void CameraHandler::Shake(float seconds, float power) { StartRoutine(ShakeFor(seconds, power)); }

Routine<> CameraHandler::ShakeFor(float seconds, float power) {
    Random& random = GetWorld().random;
    for (double passed = 0; passed < seconds; passed += GetWorld().clock.delta) {
        GetTransform().SetPosition({random.Between(-power, power), random.Between(-power, power)});
        co_await NextFrame();
    }
    GetTransform().SetPosition({});
}

}  // namespace minigames::FallingObjects
