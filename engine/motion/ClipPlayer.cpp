#include "engine/motion/ClipPlayer.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/motion/Timeline.h"

namespace engine {
namespace {

/// One value of a clip.
class KeyedValue final : public Motion {
public:
    KeyedValue(Object& object, double seconds, std::function<void(double)> show)
        : Motion(object, seconds), show_(std::move(show)) {}

protected:
    void Play(double, double to, bool) override { show_(std::max(to, 0.0)); }

private:
    std::function<void(double)> show_;
};

}  // namespace

ClipPlayer::State::State(std::string name, Clip clip) : name_(std::move(name)), clip_(std::move(clip)) {}

ClipPlayer::State& ClipPlayer::State::AtEnd(std::string next) {
    ways_.push_back({"", std::move(next)});
    return *this;
}

ClipPlayer::State& ClipPlayer::State::On(std::string trigger, std::string next) {
    ways_.push_back({std::move(trigger), std::move(next)});
    return *this;
}

ClipPlayer::ClipPlayer() : anyState_("", Clip(0)) {}

ClipPlayer::~ClipPlayer() = default;

ClipPlayer::State& ClipPlayer::AddState(std::string name, Clip clip) {
    return *states_.emplace_back(new State(std::move(name), std::move(clip)));
}

void ClipPlayer::SetTrigger(const std::string& name) {
    if (Knows(name)) triggers_.insert(name);
}

void ClipPlayer::Play(const std::string& state) {
    if (State* found = FindState(state)) asked_ = found;
}

bool ClipPlayer::HasState(const std::string& name) const {
    return std::ranges::any_of(states_, [&](const auto& state) { return state->name_ == name; });
}

double ClipPlayer::CurrentClipLength() const { return current_ ? current_->clip_.seconds_ : 0; }

void ClipPlayer::OnCreate() {
    Prepare(anyState_);
    for (const auto& state : states_) Prepare(*state);
}

void ClipPlayer::OnEnable() {
    if (!current_ && !states_.empty()) Enter(*states_.front());
}

void ClipPlayer::OnDisable() {
    if (GetObject().ActiveInScene()) return;
    current_ = asked_ = nullptr;
    triggers_.clear();
}

void ClipPlayer::OnLateUpdate() {
    if (State* next = NextAskedFor())
        Enter(*next);
    else
        time_ += GetWorld().clock.delta;
    if (!current_) return;

    const State& state = *current_;
    state.line_->GoTo(time_);
    const double left = time_ - state.line_->Total();
    if (current_ != &state || left < -1e-9) return;  // a call may have switched this object off
    if (State* next = OpenWay(state, true)) {
        Enter(*next);
        time_ = std::max(left, 0.0);
        next->line_->GoTo(time_);
    }
}

void ClipPlayer::Enter(State& state) {
    current_ = &state;
    time_ = 0;
    // Shows the beginning, but leaves the calls at 0 to the first frame.
    state.line_->Rewind();
    state.line_->GoTo(0, true);
    state.line_->Rewind();
}

ClipPlayer::State* ClipPlayer::NextAskedFor() {
    if (asked_) return std::exchange(asked_, nullptr);
    if (!current_) return nullptr;
    State* next = OpenWay(*current_, false);
    return next ? next : OpenWay(anyState_, false);
}

ClipPlayer::State* ClipPlayer::OpenWay(const State& from, bool atEnd) {
    for (const State::Way& way : from.ways_)
        if (way.trigger.empty() ? atEnd : triggers_.erase(way.trigger) > 0) return way.to;
    return nullptr;
}

ClipPlayer::State* ClipPlayer::FindState(const std::string& name) {
    for (const auto& state : states_)
        if (state->name_ == name) return state.get();
    LogWarning("\"" + GetObject().Name() + "\" has no clip \"" + name + "\".");
    return nullptr;
}

bool ClipPlayer::Knows(const std::string& trigger) const {
    const auto leads = [&](const State& state) {
        return std::ranges::any_of(state.ways_, [&](const State::Way& way) { return way.trigger == trigger; });
    };
    if (leads(anyState_) || std::ranges::any_of(states_, [&](const auto& state) { return leads(*state); })) return true;
    LogWarning("No clip of \"" + GetObject().Name() + "\" waits for \"" + trigger + "\".");
    return false;
}

void ClipPlayer::Prepare(State& state) {
    std::erase_if(state.ways_, [this](State::Way& way) { return !(way.to = FindState(way.next)); });
    state.line_ = std::make_unique<Timeline>(*this);
    for (const Clip::Track& track : state.clip_.tracks_) {
        Object* target = track.target.empty() ? &GetObject() : GetObject().FindBelow(track.target, true);
        if (auto show = target ? track.bind(*target) : nullptr)
            state.line_->Add(0, std::make_unique<KeyedValue>(*target, state.clip_.seconds_, std::move(show)));
        else
            LogWarning("The clip \"" + state.name_ + "\" of \"" + GetObject().Name() +
                       "\" finds nothing to change on \"" + track.target + "\".");
    }
    for (const Clip::Moment& moment : state.clip_.moments_)
        state.line_->Call(std::min(moment.time, state.clip_.seconds_), moment.function);
    state.line_->Extend(state.clip_.seconds_);
    if (state.clip_.loops_) state.line_->rounds = Motion::kEndless;
}

}  // namespace engine
