#include "engine/motion/Motion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

void Motion::Advance(const FrameClock& clock) {
    if (clock.frame == firstFrame_) return;
    time_ += clock.delta;
    Reach();
}

void Motion::Finish() {
    if (rounds == kEndless) rounds = round_ + 1;
    time_ = Total();
    Reach();
}

void Motion::Reach() {
    if (reaching_) return;  // asked by one of its own callbacks: the loop below goes on
    reaching_ = true;
    for (double reached = -1; reached < time_ && !Over();) GoTo(reached = time_);
    reaching_ = false;
    if (Over() || time_ < Total() - kInstant) return;
    Stop();
    if (whenOver) whenOver();
}

void Motion::GoTo(double time, bool quietly) {
    if (Over()) return Stop();
    const double inside = time - delay;
    if (place_ == kBefore && inside < -kInstant) return;
    // Asked anew each time: a call on the way may have made this the last round.
    while (round_ < RoundAt(inside) && Alive()) {
        PlayTo(RoundEnd(), quietly);
        ++round_;
        PlayTo(RoundStart(), true);
    }
    while (round_ > RoundAt(inside) && Alive()) {
        PlayTo(RoundStart(), true);
        --round_;
        PlayTo(RoundEnd(), true);
    }
    if (Alive()) PlayTo(PlaceAt(inside - round_ * length_), quietly);
}

/// A moment between two rounds belongs to the earlier one.
int Motion::RoundAt(double time) const {
    if (length_ <= 0) return 0;
    return int(std::clamp(std::ceil((time - kInstant) / length_) - 1, 0.0, rounds - 1.0));
}

double Motion::PlaceAt(double timeInRound) const {
    if (timeInRound < -kInstant) return kBefore;
    const double time = timeInRound > length_ - kInstant ? length_ : std::max(timeInRound, 0.0);
    return Backwards(round_) ? length_ - time : time;
}

void Motion::PlayTo(double place, bool quietly) {
    if (place == place_) return;
    const double from = std::exchange(place_, place);
    Play(from, place, quietly);
}

std::vector<double> Motion::Marks() const {
    std::vector<double> marks;
    const std::vector<double> ofRound = MarksOfRound();
    for (int round = 0; round < rounds; ++round)
        for (const double mark : ofRound)
            marks.push_back(delay + round * length_ + (Backwards(round) ? length_ - mark : mark));
    return marks;
}

void Motion::Rewind() {
    PlayTo(kBefore, true);
    round_ = 0;
}

}  // namespace engine
