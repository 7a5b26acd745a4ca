#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

/// Speaks one of the languages that came with the app, such as "US_en".
void Speak(engine::World& world, const std::string& language);

}  // namespace app
