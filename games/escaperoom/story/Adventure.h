#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Geometry.h"

namespace EscapeRoom {

/// How a thing looks in one of its states: a picture, and where it lies on a wall of 1920 × 1080, from above. Without a
/// picture it isn't there.
struct State {
    std::string name, picture;
    engine::Rect place;
};

/// Something on a wall. What can be carried is a thing, too, on the wall "bag": none, held or used.
struct Thing {
    std::string wall, name;
    std::vector<State> states;  // the first is that of the beginning
};

struct Condition {
    int thing = 0;
    std::string state;  // empty: any
    bool is = true;     // false: any but this
};

struct Effect {
    enum class Kind { Change, Next, Previous, Take, Open, Close, Tone, Exchange, Finish } kind = Kind::Change;
    int thing = 0;
    std::string value;  // the new state, the wall to see, or the tone
};

/// What happens when something is touched, held, or gets what it needs; or by itself, once, as soon as all is as it
/// asks.
struct Rule {
    enum class Cause { Touch, Hold, Use, ByItself } cause = Cause::Touch;
    int item = -1;                      // that is used
    std::vector<Condition> conditions;  // the first is about the thing that is touched
    std::vector<Effect> effects;
};

struct Wall {
    std::string name;
    int room = 0;  // 0: something seen from close by
};

/// All of an adventure: rooms with walls, things with states, and what needs what.
struct Adventure {
    static constexpr char kBag[] = "bag", kTune[] = "tune";

    std::string name;         // how its texts begin
    std::vector<Wall> walls;  // of a room, from left to right
    std::string firstWall;
    std::vector<std::string> opening, ending;  // who speaks each line; "nobody": it is told
    std::vector<Thing> things;                 // of a wall, from back to front
    std::vector<Rule> rules;
    std::vector<std::vector<Condition>> steps;  // on the way to the end: when each is done

    /// -1 when there is none.
    int Find(std::string_view wall, std::string_view thing) const;
    const Wall* FindWall(std::string_view wall) const;
};

/// Throws std::invalid_argument, which tells the line of a mistake. The file's own head explains how it is written.
Adventure ReadAdventure(const std::string& text);

}  // namespace EscapeRoom
