#include "homeserver/talk/Listener.h"

#include <algorithm>
#include <chrono>

namespace homeserver::talk {

Listener::Listener(Understand understand)
    : understand_(std::move(understand)), guess_(std::async(std::launch::async, understand_, Sound())) {}

void Listener::Hear(std::string_view pages) {
    constexpr std::size_t pause = samplesPerSecond / 4, longest = 40 * samplesPerSecond;
    const Sound more = reader_.Read(pages);
    if (more.empty() || sound_.size() > longest) return;
    sound_.insert(sound_.end(), more.begin(), more.end());
    const std::size_t silence = Measure(sound_).silence;
    const bool isNew = sound_.size() - silence > guessedUntil_;
    const bool isBusy = guess_.valid() && guess_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (silence < pause || !isNew || isBusy) return;
    guessedUntil_ = sound_.size();
    guess_ = std::async(std::launch::async, understand_, sound_);
}

Heard Listener::Finish() {
    const std::size_t end = sound_.size() - Measure(sound_).silence;
    if (guess_.valid() && end <= guessedUntil_) return guess_.get();
    constexpr std::size_t rest = samplesPerSecond * 3 / 10;
    sound_.resize(std::min(sound_.size(), end + rest));
    return understand_(sound_);
}

}  // namespace homeserver::talk
