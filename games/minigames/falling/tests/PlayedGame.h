#pragma once

#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/app/App.h"
#include "engine/app/ScreenReader.h"
#include "engine/touch/Touches.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "shell/games/GameHost.h"

namespace minigames::FallingObjects {

/// Stands in for the lesson: hands out activities and writes down what it is told.
class TestLesson final : public engine::Component, public shell::GameHost {
public:
    engine::OrderedMap<std::string, std::string> activities;
    std::string told;

    const engine::OrderedMap<std::string, std::string>& InitComponent(shell::IGame& game,
                                                                      std::function<void()>) override {
        game.OnGameStart.Add([this] { told += "ready "; });
        game.OnActivityStart.Add([this](const std::string& id) { told += "start " + id + " "; });
        game.OnActivityEnd.Add(
            [this](bool passed, const std::string& id) { told += (passed ? "passed " : "failed ") + id + " "; });
        game.OnGameClose.Add([this] { told += "close"; });
        return activities;
    }
};

/// The game as a child has it before itself.
class PlayedGame final {
public:
    explicit PlayedGame(std::uint64_t seed = 1) : seed_(seed) {
        app.world.AddRecipe("Game", {BuildFallingObjectsScene});
    }
    ~PlayedGame() { std::filesystem::remove_all(app.folders.data); }

    TestLesson& AddLesson(engine::OrderedMap<std::string, std::string> activities) {
        return app.world.Persistent().Add("Lesson").Add<TestLesson>(
            [&](TestLesson& lesson) { lesson.activities = std::move(activities); });
    }
    void Start() { app.world.Load("Game"); }

    void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 1 / 60.) app.Step();
    }
    bool WaitFor(const std::string& name, double seconds = 70) {
        const engine::ScreenReader reader(app.world);
        for (double passed = 0; passed < seconds && !reader.Sees(name); passed += 1 / 60.) app.Step();
        return reader.Sees(name);
    }
    void Tap(const std::string& name) {
        ASSERT_TRUE(WaitFor(name)) << name;
        Wait(0.6);  // it comes to rest
        const engine::Vec2 point = engine::ScreenReader(app.world).Pressable(name);
        touches.Press(0, point);
        app.Step();
        touches.Release(0, point);
        app.Step();
    }
    GameManager& Game() { return *app.world.Find<GameManager>(); }

private:
    static std::filesystem::path MakeFolder() {
        std::string name = std::filesystem::temp_directory_path() / "quillmont-game-XXXXXX";
        return mkdtemp(name.data());
    }
    std::uint64_t seed_;

public:
    engine::App app{
        {.name = "quillmont", .width = 1920, .height = 1080, .headless = true, .seed = seed_, .data = MakeFolder()}};
    engine::Touches& touches = app.world.System<engine::Touches>();
};

}  // namespace minigames::FallingObjects
