#include "avatar/Scenes.h"

#include "avatar/figure/Figure.h"
#include "avatar/scenes/ParadeScene.h"
#include "engine/core/World.h"

namespace avatar {

void AddScenes(engine::World& world) {
    world.System<shell::AvatarViews>().make = [](engine::Object& parent, float height) -> shell::AvatarView& {
        return AddFigure(parent, height);
    };
    world.AddRecipe("AvatarParade", {.build = BuildParadeScene,
                                     .pictures = {"avatar", "avatar-hair"},
                                     .orientation = engine::Orientation::Landscape});
}

}  // namespace avatar
