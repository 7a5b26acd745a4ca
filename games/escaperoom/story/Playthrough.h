#pragma once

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

    engine::Signal<int, const std::string&> onChange;  // a thing, and its new state
    engine::Signal<int> onTake;                        // an item
    engine::Signal<> onSee;                            // another wall
    engine::Signal<> onFinish;

    // What a child does. False when it was of no use.

    bool Touch(int thing) { return Act(Rule::Cause::Touch, thing); }
    bool Hold(int thing) { return Act(Rule::Cause::Hold, thing); }
    /// What has been of use is gone.
    bool Use(int item, int thing);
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
    const std::vector<int>& Carried() const { return carried_; }
    bool Finished() const { return finished_; }
    /// From 1, the first that isn't done; 0 when all are.
    int NextStep() const;

private:
    bool Act(Rule::Cause cause, int thing, int item = -1);
    bool Holds(const std::vector<Condition>& conditions) const;
    void Run(const Rule& rule);
    void Run(const Effect& effect);
    void RunByItself();
    void Change(int thing, const std::string& state);
    void Step(int thing, int step);
    void Exchange(int thing);
    void See(std::string wall);
    const Wall* Neighbour(int step) const;

    Adventure adventure_;
    std::vector<std::string> states_;
    std::string wall_, wallBehind_;
    std::vector<int> carried_;    // in the order in which they were found
    std::set<const Rule*> once_;  // those that have happened by themselves
    int chosen_ = -1;             // to change places with the next
    bool finished_ = false;
};

}  // namespace EscapeRoom
