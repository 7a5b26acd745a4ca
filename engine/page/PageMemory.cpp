#include "engine/page/PageMemory.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Folders.h"

namespace engine {

std::filesystem::path PageMemory(World& world) { return world.System<Folders>().data / "pages"; }

void ForgetPages(World& world) {
    std::error_code error;
    std::filesystem::remove_all(PageMemory(world), error);
    if (error) LogError("What pages keep can't be removed: " + error.message());
}

}  // namespace engine
