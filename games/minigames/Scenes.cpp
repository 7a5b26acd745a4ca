#include "games/minigames/Scenes.h"

#include "engine/core/World.h"
#include "games/minigames/assembly/scenes/DragAndDropScene.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "games/minigames/maze/scenes/MazeScene.h"
#include "games/minigames/timeline/scenes/TimelineScene.h"
#include "games/minigames/trivia/scenes/TriviaScene.h"

namespace minigames {

void AddScenes(engine::World& world) {
    world.AddRecipe("FallingObjects", {.build = FallingObjects::BuildFallingObjectsScene,
                                       .pictures = {"falling"},
                                       .sounds = {"falling"},
                                       .orientation = engine::Orientation::Landscape});
    world.AddRecipe("Maze", {.build = Maze::BuildMazeScene,
                             .pictures = {"maze", "maze-sky"},
                             .sounds = {"maze"},
                             .orientation = engine::Orientation::Landscape});
    world.AddRecipe("MazeRooms", {.build = Maze::BuildMazeRooms,
                                  .pictures = {"maze", "maze-sky"},
                                  .orientation = engine::Orientation::Landscape});
    world.AddRecipe("Trivia", {.build = Trivia::BuildTheatre,
                               .pictures = {"trivia-theatre"},
                               .sounds = {"trivia"},
                               .orientation = engine::Orientation::Landscape});
    world.AddRecipe("Trivia_Science_Game_Scene", {.build = Trivia::BuildLaboratory,
                                                  .pictures = {"trivia-laboratory"},
                                                  .sounds = {"trivia"},
                                                  .orientation = engine::Orientation::Landscape});
    world.AddRecipe("Trivia_Space_Game_Scene", {.build = Trivia::BuildPlanetarium,
                                                .pictures = {"trivia-planetarium"},
                                                .sounds = {"trivia", "trivia-space"},
                                                .orientation = engine::Orientation::Landscape});
    world.AddRecipe("TriviaLevelCreator", {.build = Trivia::BuildTriviaLevelCreator,
                                           .pictures = {"trivia-planetarium"},
                                           .sounds = {"trivia", "trivia-space"},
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
