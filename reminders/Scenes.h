#pragma once

namespace engine {
class World;
}

namespace reminders {

void AddScenes(engine::World& world);

}  // namespace reminders
