#include <cstdio>
#include <exception>
#include <filesystem>

#include "engine/app/App.h"
#include "tools/film/FilmWriter.h"
#include "tools/film/IntroFilm.h"

int main(int count, char** arguments) try {
    if (count != 2) {
        std::fprintf(stderr,
                     "Films the introduction of the app in its own scenes.\n"
                     "usage: make_film <out.mp4>\n");
        return 2;
    }
    constexpr int kWidth = 1024, kHeight = 576, kPicturesPerSecond = 24;
    const std::filesystem::path out = arguments[1], unfinished = out.string() + ".part", data = out.string() + ".data";
    create_directories(out.parent_path());
    engine::App app({.name = "make_film", .width = kWidth, .height = kHeight, .headless = true, .data = data});
    app.targetFrameRate = kPicturesPerSecond;
    app.world.Build("IntroFilm", tools::BuildIntroFilm);

    tools::FilmWriter film(unfinished, kWidth, kHeight, kPicturesPerSecond);
    for (int i = 0; i < int(tools::kIntroSeconds * kPicturesPerSecond); ++i) {
        app.Step();
        app.Draw();
        film.Add(app.screen.Read());
        film.Add(app.sound.Mixed());
    }
    film.Finish();
    rename(unfinished, out);
    remove_all(data);
} catch (const std::exception& mistake) {
    std::fprintf(stderr, "%s\n", mistake.what());
    return 1;
}
