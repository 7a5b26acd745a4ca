#include "games/minigames/Scenes.h"

#include "engine/core/World.h"
#include "games/minigames/assembly/scenes/DragAndDropScene.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "games/minigames/timeline/scenes/TimelineScene.h"

namespace minigames {

void AddScenes(engine::World& world) {
    world.AddRecipe("FallingObjects", {.build = FallingObjects::BuildFallingObjectsScene,
                                       .pictures = {"falling"},
                                       .sounds = {"falling"},
                                       .orientation = engine::Orientation::Landscape});
    world.AddRecipe("DragAndDrop", {.build = DragAndDrop::BuildDragAndDropScene,
                                    .pictures = {"assembly"},
                                    .sounds = {"assembly"},
                                    .orientation = engine::Orientation::Landscape});
    world.AddRecipe("Timeline", {.build = Timeline::BuildTimelineScene,
                                 .pictures = {"timeline"},
                                 .sounds = {"timeline"},
                                 .orientation = engine::Orientation::Landscape});
}

}  // namespace minigames
