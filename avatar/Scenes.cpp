#include "avatar/Scenes.h"

#include "avatar/editor/AvatarEditor.h"
#include "avatar/figure/Figure.h"
#include "avatar/scenes/AvatarEditorScene.h"
#include "avatar/scenes/ParadeScene.h"
#include "engine/core/World.h"

namespace avatar {

void AddScenes(engine::World& world) {
    auto& views = world.System<shell::AvatarViews>();
    views.make = [](engine::Object& parent, float height) -> shell::AvatarView& { return AddFigure(parent, height); };
    views.dress = [&world](const auto& child, auto onChange) { OpenAvatarEditor(world, child, std::move(onChange)); };
    world.AddRecipe("AvatarEditor",
                    {.build = BuildAvatarEditorScene,
                     .pictures = {"avatar", "avatar-hair", "avatar-icons", "avatar-icons-hair", "wardrobe"},
                     .sounds = {"profile"},
                     .orientation = engine::Orientation::Landscape});
    world.AddRecipe("AvatarParade", {.build = BuildParadeScene,
                                     .pictures = {"avatar", "avatar-hair"},
                                     .orientation = engine::Orientation::Landscape});
}

}  // namespace avatar
