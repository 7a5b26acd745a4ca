#include "bench/FrameMeter.h"

#include <utility>

namespace bench {
namespace {

class FrameEnds final : public engine::Component {};

}  // namespace

FrameMeter::FrameMeter(engine::App& app, std::function<void(const Frame&)> onFrame)
    : app_(app), onFrame_(std::move(onFrame)) {
    app.world.Persistent().Add("FrameEnds").Add<FrameEnds>().StartRoutine(WatchFrames());
}

void FrameMeter::Skip() {
    worked_ = engine::DriverWork::ThreadSeconds();
    driver_ = engine::DriverWork::Seconds();
}

engine::Routine<> FrameMeter::WatchFrames() {
    while (true) {
        co_await engine::EndOfFrame();
        onFrame_(Weigh());
        Skip();
    }
}

FrameMeter::Frame FrameMeter::Weigh() {
    const double all = engine::DriverWork::ThreadSeconds() - worked_, driver = engine::DriverWork::Seconds() - driver_;
    const engine::FrameCost& cost = app_.painter.Cost();
    const bool isPainted = std::exchange(painted_, cost.ownSeconds) != cost.ownSeconds;
    return {.ownSeconds = all - driver, .driverSeconds = driver, .drawCalls = isPainted ? cost.drawCalls : 0};
}

}  // namespace bench
