#include <GLES3/gl3.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <exception>
#include <stdexcept>
#include <vector>

#include "app/CommandLine.h"
#include "app/Scenes.h"
#include "app/Standalone.h"
#include "backend/requests/RequestCaller.h"
#include "engine/app/App.h"
#include "engine/app/PlayScript.h"

// Plays a scene by a script and tells how long the app itself works on each frame, and what memory it holds:
//
//     play_bench --headless --size 480x270 --data FOLDER --scene FallingObjects --play SCRIPT
//
// The graphics driver's own time is left out, so a small picture measures as well as a large one.
namespace {

constexpr std::size_t kFramesPerLine = 3600;

class Frames final {
public:
    void Add(double milliseconds) {
        frames_.push_back(milliseconds);
        if (frames_.size() == kFramesPerLine) Print();
    }
    void Print() {
        if (frames_.empty()) return;
        std::ranges::sort(frames_);
        std::printf("%zu frames: median %.2f ms, 99 %% within %.2f ms, worst %.2f ms; %.1f MB held\n", frames_.size(),
                    At(0.5), At(0.99), At(1), double(mallinfo2().uordblks) / 1e6);
        frames_.clear();
    }

private:
    double At(double part) const { return frames_[std::size_t(part * double(frames_.size() - 1))]; }

    std::vector<double> frames_;
};

int Run(const app::CommandLine& line) {
    using Clock = std::chrono::steady_clock;
    if (!line.play) throw std::runtime_error("--play is missing.");
    engine::App app(line.options);
    app::AddScenes(app.world);
    backend::RequestCaller::Make(app.world, backend::NetworkAPI::On("http://127.0.0.1:9"));  // offline
    app::PrepareStandalone(app);
    app.world.Load(line.scene);
    engine::PlayScript(*line.play).StartIn(app);

    Frames frames;
    Clock::time_point began = Clock::now();
    app.world.beforeDraw.Add([&] {
        const std::chrono::duration<double, std::milli> step = Clock::now() - began;
        app.Draw();
        glFinish();
        frames.Add(step.count() + app.painter.Cost().ownSeconds * 1000);
        began = Clock::now();
    });
    const int exitCode = app.Run();
    frames.Print();
    return exitCode;
}

}  // namespace

int main(int count, char** words) {
    try {
        return Run(app::CommandLine::Read(count, words));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
