#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Signal.h"
#include "games/escaperoom/story/Adventure.h"

namespace EscapeRoom {

/// One child's way through an adventure: how everything is now, and what its touches do.
class Playthrough final {
public:
    explicit Playthrough(Adventure adventure);
    Playthrough(const Playthrough&) = delete;
    Playthrough& operator=(const Playthrough&) = delete;

    engine::Signal<int, const std::string&> onChange;  // a thing, and its new state
    engine::Signal<int> onCalculate;                   // a thing with another number
    engine::Signal<int> onTake;                        // an item
    engine::Signal<const std::string&> onSound;
    engine::Signal<> onSee;  // another wall
    engine::Signal<> onFinish;

    // What a child does. False when it was of no use.

    bool Touch(int thing) { return Act(Rule::Cause::Touch, thing); }
    bool Hold(int thing) { return Act(Rule::Cause::Hold, thing); }
    /// What has been of use is gone.
    bool Use(int item, int thing);
    /// Pulls one of two that can change places onto the other.
    bool PutOnto(int thing, int other);
    /// To the wall on the left, -1, or on the right, 1.
    bool Turn(int step);
    /// Away from what is seen from close by.
    bool Back();

    const Adventure& GetAdventure() const { return adventure_; }
    const std::string& WallSeen() const { return wall_; }
    bool IsClose() const { return !wallBehind_.empty(); }
    bool CanTurn(int step) const { return Neighbour(step) != nullptr; }
    const std::string& StateOf(int thing) const { return states_[thing]; }
    /// Its present look; none when it can't be seen anywhere.
    const State* LookOf(int thing) const;
    float NumberOf(int thing) const { return numbers_[thing]; }
    /// Whether it is one of those that change places.
    bool IsExchangeable(int thing) const;
    /// The one that waits for the other to change places with; -1 when none does.
    int Chosen() const { return chosen_; }
    /// What leads from here to another room, as soon as it is open; -1 when nothing does.
    int Door() const;
    bool Holds(const std::vector<Condition>& conditions) const;
    const std::vector<int>& Carried() const { return carried_; }
    bool HasUsedItem() const { return std::ranges::find(states_, "used") != states_.end(); }
    bool Finished() const { return finished_; }
    /// From 1, the first that isn't done; 0 when all are.
    int NextStep() const;
    /// Nothing more has to be done on this wall, or fetched from there.
    bool HasEnded(const std::string& wall) const;
    /// The wall of a room that is seen, or from which one has come closer.
    const std::string& WallOfRoom() const { return IsClose() ? wallBehind_ : wall_; }

private:
    bool Act(Rule::Cause cause, int thing, int item = -1);
    const Rule* RuleFor(Rule::Cause cause, int thing, int item) const;
    bool Holds(const Rule& rule) const;
    void Run(const Rule& rule);
    void Run(const Effect& effect);
    void RunByItself();
    void Change(int thing, const std::string& state);
    void Shift(int thing, int step);
    void Exchange(int thing);
    void See(std::string wall);
    const Wall* Neighbour(int step) const;

    Adventure adventure_;
    std::vector<std::string> states_;
    std::vector<float> numbers_;
    std::string wall_, wallBehind_;
    std::vector<int> carried_;         // in the order in which they were found
    std::set<const Rule*> fulfilled_;  // of those that happen by themselves
    int chosen_ = -1;
    bool finished_ = false;
};

}  // namespace EscapeRoom
