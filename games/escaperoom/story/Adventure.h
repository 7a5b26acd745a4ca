#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Geometry.h"
#include "games/escaperoom/story/MathQuest.h"

namespace EscapeRoom {

/// How a thing looks in one of its states: a picture, and where it lies on a wall of 1920 × 1080, from above. Without a
/// place it isn't there; without a picture it is a part of the wall that answers.
struct State {
    static constexpr float kWide = 1000;  // what is wider goes round everything: no touch means it, and it stays

    std::string name, picture;
    engine::Rect place;
    bool IsThere() const { return place.width > 0; }
};

/// Something on a wall. What can be carried is a thing, too, on the wall "bag": none, held or used.
struct Interactable {
    std::string wall, name;
    std::vector<State> states;    // the first is that of the beginning
    std::optional<float> number;  // shown on it, to calculate with
    bool glows = false;           // a light, which breathes
};

struct Condition {
    int thing = 0;
    std::string state;  // empty: any
    bool is = true;     // false: any but this
};

struct Effect {
    enum class Kind { Change, Next, Previous, Take, Open, Close, Tone, Exchange, Calculate, Sound, Finish };
    Kind kind = Kind::Change;
    int thing = 0;
    std::string value = {};  // the new state, the wall to see, the tone, or the sound
    MathOperation operation = MathOperation::None;
    float by = 0;
};

/// What happens when something is touched, held, or gets what it needs; or by itself, each time that all has become as
/// it asks.
struct Rule {
    enum class Cause { Touch, Hold, Use, ByItself } cause = Cause::Touch;
    int item = -1;                      // that is used
    std::vector<Condition> conditions;  // the first is about the thing that is touched
    std::optional<MathQuest> sum;       // that has to be right, too
    std::vector<Effect> effects;
};

/// Which way one looks from the middle of the room.
enum class Orientation { North, East, South, West };

/// Something that goes on sounding on a wall, as long as all is as it asks.
struct Noise {
    std::string sound;
    std::vector<Condition> conditions;
};

struct Wall {
    std::string name;
    int room = 0;  // 0: something seen from close by
    Orientation orientation = Orientation::North;
    std::vector<Noise> noises = {};
};

/// A step on the way to the end, with hints of its own.
struct Step {
    std::string wall;  // where most of it is done
    std::vector<Condition> conditions;
};

/// All of an adventure: rooms with walls, things with states, and what needs what.
struct Adventure {
    static constexpr char kBag[] = "bag", kTune[] = "tune";

    std::string name;         // how its texts begin
    std::vector<Wall> walls;  // of a room, from left to right
    std::string firstWall;
    std::vector<std::string> opening, ending;  // who speaks each line; "nobody": it is told
    std::vector<Interactable> things;          // of a wall, from back to front
    std::vector<Rule> rules;
    std::vector<Step> steps;

    /// -1 when there is none.
    int Find(std::string_view wall, std::string_view thing) const;
    const Wall* FindWall(std::string_view wall) const;
};

/// Throws std::invalid_argument, which tells the line of a mistake. The file's own head explains how it is written.
Adventure ReadAdventure(const std::string& text);

}  // namespace EscapeRoom
