#include <cstdio>
#include <exception>
#include <filesystem>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/draw/AtlasFile.h"
#include "shell/scenes/LoadingLook.h"
#include "ui/Page.h"

namespace {

void BuildLaunch(engine::Scene& scene) { shell::AddLoadingLook(ui::Page(scene, "Launch")).bar.SetActive(false); }

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) {
        std::fprintf(stderr,
                     "Draws what the app shows first, for its window to show while the graphics driver starts.\n"
                     "usage: make_launch_picture <out.atlas>\n");
        return 2;
    }
    const std::filesystem::path out = arguments[1], data = out.string() + ".data";
    engine::App app({.name = "make_launch_picture", .headless = true, .data = data});
    app.world.Build("Launch", BuildLaunch);
    app.Step();
    app.Draw();
    const int width = app.screen.Width(), height = app.screen.Height();
    const auto file = engine::AtlasFile{app.screen.Read(), {{"launch", {0, 0, width, height}}}}.Write();
    if (!app.files.Save(out, {reinterpret_cast<const char*>(file.data()), file.size()}))
        throw std::runtime_error(out.string() + " cannot be written");
    remove_all(data);
} catch (const std::exception& mistake) {
    std::fprintf(stderr, "%s\n", mistake.what());
    return 1;
}
