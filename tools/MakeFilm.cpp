#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <iterator>
#include <string_view>

#include "engine/app/App.h"
#include "tools/film/DemonstrationFilm.h"
#include "tools/film/FilmWriter.h"
#include "tools/film/IntroFilm.h"

namespace {

struct Story {
    std::string_view name;
    void (*build)(engine::Scene&);
    double seconds;
    int width, height;
};
constexpr Story kStories[]{{"intro", tools::BuildIntroFilm, tools::kIntroSeconds, 1024, 576},
                           {"demonstration", tools::BuildDemonstrationFilm, tools::kDemonstrationSeconds, 576, 1024}};

}  // namespace

int main(int count, char** arguments) try {
    const auto* story = count == 3 ? std::ranges::find(kStories, arguments[1], &Story::name) : std::end(kStories);
    if (story == std::end(kStories)) {
        std::fprintf(stderr,
                     "Films a story in the app's own scenes.\n"
                     "usage: make_film intro|demonstration <out.mp4>\n");
        return 2;
    }
    constexpr int kPicturesPerSecond = 24;
    const std::filesystem::path out = arguments[2], unfinished = out.string() + ".part", data = out.string() + ".data";
    create_directories(out.parent_path());
    engine::App app(
        {.name = "make_film", .width = story->width, .height = story->height, .headless = true, .data = data});
    app.targetFrameRate = kPicturesPerSecond;
    app.sound.Listen();
    app.world.Build("Film", story->build);

    tools::FilmWriter film(unfinished, story->width, story->height, kPicturesPerSecond);
    for (int i = 0; i < int(story->seconds * kPicturesPerSecond); ++i) {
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
