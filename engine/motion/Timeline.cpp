#include "engine/motion/Timeline.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {
namespace {

/// Calls a function when it is passed on the way forward.
class Callback final : public Motion {
public:
    Callback(const TweenOwner& owner, std::function<void()> function)
        : Motion(owner, 0), function_(std::move(function)) {}

protected:
    void Play(double, double, bool quietly) override {
        if (!quietly) function_();
    }

private:
    std::function<void()> function_;
};

}  // namespace

void Timeline::Add(double start, std::unique_ptr<Motion> part) {
    if (part->rounds == kEndless) {
        LogWarning("An endless tween in a sequence has only one round: nothing could come after it.");
        part->rounds = 1;
    }
    const double end = start + part->Total();
    const TweenOwner itself(part->Life(), part->Owner().object);
    std::function<void()> whenOver = std::exchange(part->whenOver, {});
    Insert(start, std::move(part));
    if (whenOver) Insert(end, std::make_unique<Callback>(itself, std::move(whenOver)));
}

void Timeline::Call(double moment, std::function<void()> function) {
    Insert(moment, std::make_unique<Callback>(Owner(), std::move(function)));
}

void Timeline::Insert(double start, std::unique_ptr<Motion> part) {
    Extend(start + part->Total());
    for (const double mark : part->Marks()) Mark(start + mark);
    entries_.insert(std::ranges::upper_bound(entries_, start, {}, &Entry::start), Entry{start, std::move(part)});
}

void Timeline::Mark(double moment) {
    const auto place = std::ranges::lower_bound(marks_, moment - kInstant);
    if (place == marks_.end() || *place > moment + kInstant) marks_.insert(place, moment);
}

void Timeline::Stop() {
    Motion::Stop();
    for (const Entry& entry : entries_) entry.part->Stop();
}

void Timeline::EndPartsOf(const Object& object, bool atTheirEnds) {
    for (const auto& [start, part] : entries_) {
        if (part->Owner().object != object.Life()) {
            part->EndPartsOf(object, atTheirEnds);
            continue;
        }
        if (atTheirEnds) part->GoTo(part->Total(), true);
        part->Stop();
    }
}

void Timeline::Play(double from, double to, bool quietly) {
    if (to < from) return PlayBack(to);
    // By index here and below: a call may add to what runs.
    for (std::size_t i = 0; i < marks_.size() && marks_[i] < to && Alive(); ++i)
        if (marks_[i] > from) PlayOn(marks_[i], quietly);
    PlayOn(to, quietly);
}

void Timeline::PlayOn(double to, bool quietly) {
    for (std::size_t i = 0; i < entries_.size() && entries_[i].start <= to + kInstant && Alive(); ++i)
        if (Motion& part = *entries_[i].part; part.Alive()) part.GoTo(to - entries_[i].start, quietly);
}

void Timeline::PlayBack(double to) {
    for (std::size_t i = entries_.size(); i-- > 0;)
        if (Motion& part = *entries_[i].part; part.Alive()) part.GoTo(to - entries_[i].start, true);
}

}  // namespace engine
