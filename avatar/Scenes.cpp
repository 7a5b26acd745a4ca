#include "avatar/Scenes.h"

#include "avatar/figure/Figure.h"
#include "avatar/scenes/AvatarEditorScene.h"
#include "avatar/scenes/NameRoomScene.h"
#include "avatar/scenes/ParadeScene.h"
#include "avatar/scenes/StickerAlbumScene.h"
#include "avatar/sprites/scenes/PictureAvatarScenes.h"
#include "avatar/talks/StudyBuddy.h"
#include "engine/core/World.h"
#include "shell/screens/MainSceneParts.h"

namespace avatar {

void AddScenes(engine::World& world) {
    world.System<shell::AvatarViews>().make = [](engine::Object& parent, float height) -> shell::AvatarView& {
        return AddFigure(parent, height);
    };
    world.System<shell::MainSceneParts>().Add({.build = BuildStudyBuddy});
    world.AddRecipe("AvatarEditor", {.build = BuildAvatarEditorScene,
                                     .pictures = {"wardrobe"},
                                     .sounds = {"profile"},
                                     .orientation = engine::Orientation::Landscape});
    world.AddRecipe("StickerAlbum", {.build = BuildStickerAlbumScene,
                                     .pictures = {"rewards"},
                                     .sounds = {"profile"},
                                     .orientation = engine::Orientation::Landscape});
    world.AddRecipe("NameRoom", {.build = BuildNameRoomScene,
                                 .pictures = {"rewards", "name-tags"},
                                 .sounds = {"profile"},
                                 .orientation = engine::Orientation::Landscape});
    constexpr auto kLandscape = engine::Orientation::Landscape;
    const std::vector<std::string> pictures{"avatar", "avatar-hair", "avatar-icons", "avatar-icons-hair", "wardrobe"};
    world.AddRecipe("PartBuilder", {.build = BuildPartBuilder, .pictures = pictures, .orientation = kLandscape});
    world.AddRecipe("SimpleBuilder", {.build = BuildSimpleBuilder, .pictures = pictures, .orientation = kLandscape});
    world.AddRecipe(
        "PictureAvatar",
        {.build = BuildPictureAvatar, .pictures = {"avatar", "avatar-hair", "robots"}, .orientation = kLandscape});
    world.AddRecipe("AvatarParade", {.build = BuildParadeScene,
                                     .pictures = {"avatar", "avatar-hair"},
                                     .orientation = engine::Orientation::Landscape});
}

}  // namespace avatar
