#include "games/minigames/falling/scenes/FallingObjectsScene.h"

#include "engine/core/World.h"
#include "engine/show/Camera.h"
#include "games/minigames/falling/CameraHandler.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/FallingObjectsAudio.h"
#include "games/minigames/falling/FallingObjectsLevelCreator.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/Juggler.h"
#include "games/minigames/falling/Player.h"
#include "games/minigames/falling/Spawner.h"
#include "games/minigames/falling/UIManager.h"
#include "games/minigames/falling/scenes/Background.h"
#include "games/minigames/falling/scenes/Catcher.h"
#include "games/minigames/falling/scenes/Panels.h"
#include "games/minigames/falling/scenes/SoundSlots.h"

namespace minigames::FallingObjects {
using namespace engine;
namespace {

CameraHandler& AddCamera(Scene& scene) {
    Object& object = scene.Add("Camera");
    object.Add<Camera>().width = 160 / 9.f;
    return object.Add<CameraHandler>();
}

Spawner& AddSpawner(Scene& scene, GameManager& game) {
    Spawner& spawner = scene.Add("Spawner").Add<Spawner>();
    spawner.corrPool = scene.Add("CorrectPictures");
    spawner.wrongPool = scene.Add("WrongPictures");
    spawner.fallingObjectReference = [&game](Object& pool) -> FallingObject& { return AddFallingObject(pool, game); };
    spawner.GetObject().SetActive(false);
    return spawner;
}

}  // namespace

void BuildFallingObjectsScene(Scene& scene) {
    GameManager& game = scene.Add("GameManager").Add<GameManager>();
    game.GetObject().SetActive(false);  // until it has its level
    auto& creator = scene.Add("LevelCreator").Add<FallingObjectsLevelCreator>();
    creator.level = "Games_Data/FallingObjects/Levels/things-that-fly";
    creator.game = game;

    const Background background = AddBackground(scene);
    game.backgroundParent = background.parent;
    game.gamePlace = background.gamePlace;
    game.cameraSpeed = 10;
    game.camera = AddCamera(scene);
    game.spawner = AddSpawner(scene, game);
    game.bottomCatcher = AddObjectCatcher(scene, game);
    game.catcher = AddCatcher(scene, game);
    game.audio = AddSounds(scene);
    game.ui = AddPanels(scene, game);
    background.host.ui = game.ui;
    background.host.audio = game.audio;
}

}  // namespace minigames::FallingObjects
