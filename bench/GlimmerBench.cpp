#include "bench/GlimmerBench.h"

#include <GLES3/gl3.h>

#include <cstdio>
#include <string>

#include "app/Scenes.h"
#include "app/Standalone.h"
#include "backend/requests/NetworkAPI.h"
#include "bench/Samples.h"
#include "engine/app/App.h"
#include "engine/app/PlayScript.h"
#include "engine/show/Stage.h"

namespace bench {
namespace {

constexpr double kStart = 2;  // seconds in which the first picture gets its details

/// As a window does, this draws only what has changed. False when nothing has.
bool DrawChanges(engine::App& app) {
    app.painter.Begin(app.screen);
    app.world.System<engine::Stage>().Draw(app.painter);
    const bool isNew = app.painter.EndWithChanges(app.background);
    if (isNew) app.screen.Present();
    glFinish();
    return isNew;
}

void Measure(const std::filesystem::path& data, const std::string& act, const std::string& level) {
    engine::App app({.name = "quillmont", .width = 1920, .height = 1080, .headless = true, .data = data / act});
    app::AddParts(app.world, backend::NetworkAPI::On("http://127.0.0.1:9"));
    app::PrepareStandalone(app, "Games_Data/Glimmer/Levels/" + level);
    app.world.Load("Glimmer");
    Samples processors, wall;
    double spent = ProcessorSeconds();
    auto began = Clock::now();
    app.world.beforeDraw.Add([&] {
        if (DrawChanges(app) && app.world.clock.realNow > kStart) {
            processors.Add(ProcessorSeconds() - spent);
            wall.Add(SecondsSince(began));
        }
        spent = ProcessorSeconds();
        began = Clock::now();
    });
    engine::PlayScript(std::filesystem::path(BENCH_FOLDER) / "glimmer" / (act + ".play")).StartIn(app);
    app.Run();
    processors.Print((act + ", all processors").c_str());
    wall.Print((act + ", until it is drawn").c_str());
}

}  // namespace

void MeasureGlimmer(const std::filesystem::path& data) {
    Measure(data, "walk", "Level_28");
    Measure(data, "push", "Level_32");
    Measure(data, "warm", "Level_1");
    Measure(data, "turn", "Level_32");
    Measure(data, "win", "Level_28");
}

}  // namespace bench
