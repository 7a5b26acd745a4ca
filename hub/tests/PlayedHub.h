#pragma once

#include "backend/progress/PlayerDataController.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/tests/PlayedApp.h"
#include "hub/Scenes.h"
#include "hub/spaces/SpacesManager.h"
#include "hub/world/PlayerMovement.h"
#include "hub/world/Space.h"
#include "shell/Scenes.h"
#include "shell/screens/DailyGame.h"

namespace hub {

/// Stands in for every puzzle of the playground.
class TestPuzzle final : public engine::Component, public shell::IPlaygroundDaily {
public:
    std::string gameType;

    void Close(bool passed) { onClose.Raise(*this, gameType, passed); }

private:
    void OnStart() override { GetWorld().Find<shell::DailyHost>()->StartInitPGDailyGame(*this); }
};

/// The child of this device in the hall of the main scene.
class PlayedHub : public foundation::PlayedApp {
public:
    explicit PlayedHub(engine::AppOptions options = {}) : PlayedApp(Sized(std::move(options))) {
        engine::World& world = app.world;
        shell::AddScenes(world);
        AddScenes(world);
        shell::AddMainScene(world);
        for (const auto& [name, game] :
             {std::pair{"TileMatch", "TileMatch"}, {"PipesGame", "Pipes"}, {"OneLineQuill", "OneLine"}})
            world.AddRecipe(
                name, {.build = [game](engine::Scene& scene) { scene.Add("Game").Add<TestPuzzle>().gameType = game; }});
        world.Load("ScreenSwapper");
        world.Load("MainScene");
        WaitUntil([&] { return world.Find<SpacesManager>() && Hub().CurrentSpace(); });
        Wait(0.5);
    }

    SpacesManager& Hub() { return *app.world.Find<SpacesManager>(); }
    PlayerMovement& Player() { return *Hub().player; }
    std::string Room() { return Hub().CurrentSpace()->Code; }
    template <class T>
    T& Named(const std::string& name) {
        return *app.world.FindObject(name, true)->Get<T>();
    }

    /// A finger on the floor pulls the joystick this way, as far as it goes.
    void Walk(engine::Vec2 way, double seconds) {
        const engine::Vec2 floor{480, 20};
        touches.Press(1, floor);
        app.Step();
        touches.Move(1, floor + way * 60);
        Wait(seconds);
        touches.Release(1, floor + way * 60);
        Wait(0.3);
    }
    void PutPlayer(engine::Vec2 position) {
        Player().SetPlayerPosition(position);
        Wait(1);  // the camera comes along
    }
    void AwaitCover() {
        Wait(0.1);
        WaitUntil(foundation::ScreenSwapper::IsScreenClear);
    }

private:
    static engine::AppOptions Sized(engine::AppOptions options) {
        options.width = 960;
        options.height = 540;
        return options;
    }
};

}  // namespace hub
