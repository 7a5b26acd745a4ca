#include "foundation/log/StopWatch.h"

#include <cstdio>

#include "foundation/log/Logger.h"

namespace foundation {

StopWatch::StopWatch(std::string name, std::function<Clock::time_point()> now)
    : name_(std::move(name)), now_(std::move(now)), start_(now_()) {}

void StopWatch::Stop() {
    if (!running_) return;
    elapsed_ = Elapsed();
    running_ = false;
    Logger::Log(this, name_ + " | Operation lasted " + GetTimeString() + " | Ticks: " + Ticks() + " |");
}

void StopWatch::Timestamp(const std::string& step) {
    Logger::Log(this, name_ + " " + (step.empty() ? "" : ": " + step + " ") + "| Current operation time is " +
                          GetTimeString() + " | Ticks: " + Ticks() + " |");
}

void StopWatch::Restart() {
    Logger::Log(this, name_ + " | RESTARTING |" +
                          (running_ ? " Operation lasted " + GetTimeString() + " | Ticks: " + Ticks() + " |" : ""));
    start_ = now_();
    running_ = true;
}

std::string StopWatch::GetTimeString() const {
    const auto ms = std::chrono::duration_cast<std::chrono::milliseconds>(Elapsed()).count();
    char text[16];
    return {text, std::size_t(std::snprintf(text, sizeof text, "%02d:%02d.%03d", int(ms / 60000 % 60),
                                            int(ms / 1000 % 60), int(ms % 1000)))};
}

}  // namespace foundation
