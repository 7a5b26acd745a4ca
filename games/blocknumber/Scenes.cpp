#include "games/blocknumber/Scenes.h"

namespace blocknumber {

void AddScenes(engine::World&) {}

}  // namespace blocknumber
