#include "games/escaperoom/story/Playthrough.h"

#include <algorithm>

namespace EscapeRoom {

using Kind = Effect::Kind;
using Cause = Rule::Cause;

Playthrough::Playthrough(Adventure adventure) : adventure_(std::move(adventure)), wall_(adventure_.firstWall) {
    for (const Thing& thing : adventure_.things) states_.push_back(thing.states.empty() ? "" : thing.states[0].name);
}

bool Playthrough::Use(int item, int thing) {
    return std::ranges::find(carried_, item) != carried_.end() && Act(Cause::Use, thing, item);
}

bool Playthrough::Turn(int step) {
    const Wall* wall = Neighbour(step);
    if (!wall || finished_) return false;
    See(wall->name);
    return true;
}

bool Playthrough::Back() {
    if (!IsClose()) return false;
    See(wallBehind_);
    return true;
}

const State* Playthrough::LookOf(int thing) const {
    const auto& states = adventure_.things[thing].states;
    const auto state = std::ranges::find(states, states_[thing], &State::name);
    return state == states.end() || state->picture.empty() ? nullptr : &*state;
}

int Playthrough::NextStep() const {
    for (std::size_t i = 0; i < adventure_.steps.size(); ++i)
        if (!Holds(adventure_.steps[i])) return int(i) + 1;
    return 0;
}

bool Playthrough::Act(Cause cause, int thing, int item) {
    if (finished_ || adventure_.things[thing].wall != wall_ || !LookOf(thing)) return false;
    const auto fits = [&](const Rule& rule) {
        return rule.cause == cause && rule.item == item && rule.conditions[0].thing == thing && Holds(rule.conditions);
    };
    const auto rule = std::ranges::find_if(adventure_.rules, fits);
    if (rule == adventure_.rules.end()) return false;
    if (item >= 0) {
        std::erase(carried_, item);
        Change(item, "used");
    }
    Run(*rule);
    RunByItself();
    return true;
}

bool Playthrough::Holds(const std::vector<Condition>& conditions) const {
    return std::ranges::all_of(conditions, [this](const Condition& condition) {
        return condition.state.empty() || (states_[condition.thing] == condition.state) == condition.is;
    });
}

/// Each happens only once, so that rules which answer each other come to an end.
void Playthrough::RunByItself() {
    const auto isDue = [this](const Rule& rule) {
        return rule.cause == Cause::ByItself && !once_.contains(&rule) && Holds(rule.conditions);
    };
    for (auto rule = adventure_.rules.begin();
         (rule = std::ranges::find_if(adventure_.rules, isDue)) != adventure_.rules.end();) {
        once_.insert(&*rule);
        Run(*rule);
    }
}

void Playthrough::Run(const Rule& rule) {
    for (const Effect& effect : rule.effects) Run(effect);
}

void Playthrough::Run(const Effect& effect) {
    switch (effect.kind) {
        case Kind::Change:
            return Change(effect.thing, effect.value);
        case Kind::Next:
            return Step(effect.thing, 1);
        case Kind::Previous:
            return Step(effect.thing, -1);
        case Kind::Take:
            carried_.push_back(effect.thing);
            Change(effect.thing, "held");
            return onTake.Raise(effect.thing);
        case Kind::Open:
            return See(effect.value);
        case Kind::Close:
            Back();
            return;
        case Kind::Tone: {
            // The last tones count, so that a wrong one never spoils the next try.
            constexpr std::size_t kTones = 5;
            std::string tune = states_[effect.thing] + effect.value;
            if (tune.size() > kTones) tune.erase(0, tune.size() - kTones);
            return Change(effect.thing, tune);
        }
        case Kind::Exchange:
            return Exchange(effect.thing);
        case Kind::Finish:
            finished_ = true;
            return onFinish.Raise();
    }
}

void Playthrough::Change(int thing, const std::string& state) {
    if (states_[thing] == state) return;
    states_[thing] = state;
    onChange.Raise(thing, state);
}

void Playthrough::Step(int thing, int step) {
    const auto& states = adventure_.things[thing].states;
    const int count = int(states.size());
    const int now = int(std::ranges::find(states, states_[thing], &State::name) - states.begin());
    if (count > 0) Change(thing, states[(now + step + count) % count].name);
}

/// Two things that are touched one after the other take each other's place.
void Playthrough::Exchange(int thing) {
    if (chosen_ < 0 || adventure_.things[chosen_].wall != wall_) {
        chosen_ = thing;
        return;
    }
    const std::string place = states_[thing];
    Change(thing, states_[chosen_]);
    Change(chosen_, place);
    chosen_ = -1;
}

void Playthrough::See(std::string wall) {
    const bool isClose = adventure_.FindWall(wall)->room == 0;
    if (isClose && !IsClose()) wallBehind_ = wall_;
    if (!isClose) wallBehind_.clear();
    wall_ = std::move(wall);
    chosen_ = -1;
    onSee.Raise();
}

const Wall* Playthrough::Neighbour(int step) const {
    const Wall* wall = adventure_.FindWall(wall_);
    const auto place = wall - adventure_.walls.data() + step;
    if (wall->room == 0 || place < 0 || place >= std::ssize(adventure_.walls)) return nullptr;
    const Wall& neighbour = adventure_.walls[place];
    return neighbour.room == wall->room ? &neighbour : nullptr;
}

}  // namespace EscapeRoom
