#include "engine/motion/Tween.h"

#include <algorithm>
#include <utility>

namespace engine {

Tween Tween::SetEase(Ease ease) const {
    if (motion_) motion_->ease = ease;
    return *this;
}

Tween Tween::SetDelay(double seconds) const {
    if (motion_) motion_->delay = seconds;
    return *this;
}

Tween Tween::Repeat(int rounds) const {
    if (motion_) motion_->rounds = std::max(rounds, 1);
    return *this;
}

Tween Tween::Swing(int rounds) const {
    if (motion_) motion_->swings = true;
    return Repeat(rounds);
}

Tween Tween::Then(std::function<void()> function) const {
    if (!motion_) return *this;
    std::function<void()>& whenOver = motion_->whenOver;
    if (whenOver)
        whenOver = [first = std::move(whenOver), second = std::move(function)] { first(), second(); };
    else
        whenOver = std::move(function);
    return *this;
}

void Tween::Stop() const {
    if (motion_) motion_->Stop();
}

void Tween::Finish() const {
    if (motion_) motion_->Finish();
}

bool Tween::Over() const { return !motion_ || motion_->Over(); }

}  // namespace engine
