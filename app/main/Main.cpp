#include <cstdio>
#include <exception>
#include <stdexcept>

#include "app/CommandLine.h"
#include "app/FamilyServer.h"
#include "app/Scenes.h"
#include "app/Standalone.h"
#include "backend/requests/RequestCaller.h"
#include "engine/app/App.h"
#include "engine/app/PlayScript.h"

namespace {

int Run(const app::CommandLine& line) {
    std::optional<engine::PlayScript> script;
    if (line.play) script.emplace(*line.play);

    engine::App app(line.options);
    app::AddScenes(app.world);
    std::optional<app::FamilyServer> server;
    if (line.backend.empty()) server.emplace(app.folders.data / "homeserver", app.folders.content / "homeserver");
    backend::RequestCaller::Make(app.world, backend::NetworkAPI::On(server ? server->Address() : line.backend));
    if (!app::IsStart(line.scene)) app::PrepareStandalone(app);
    if (!app.world.Load(line.scene)) return 1;
    if (script) script->StartIn(app);
    return app.Run();
}

}  // namespace

int main(int count, char** words) {
    try {
        const app::CommandLine line = app::CommandLine::Read(count, words);
        switch (line.wish) {
            case app::CommandLine::Wish::Help:
                std::fputs(app::CommandLine::Help().c_str(), stdout);
                return 0;
            case app::CommandLine::Wish::Version:
                std::puts("Quillmont " QUILLMONT_VERSION);
                return 0;
            case app::CommandLine::Wish::Run:
                return Run(line);
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}
