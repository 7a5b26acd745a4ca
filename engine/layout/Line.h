#pragma once

#include "engine/layout/Arranger.h"

namespace engine {

enum class Align { Start, Center, End, Stretch };

/// Puts the children one after another: side by side, or from top to bottom.
class Line : public Arranger {
public:
    Align along = Align::Start;    // where the whole line stands when there is room to spare
    Align across = Align::Center;  // where each child stands in the line's breadth

protected:
    explicit Line(bool upright) : upright_(upright) {}

private:
    struct Slot {
        Object* item;
        Vec2 size;
    };
    std::vector<Slot> Measure(float width) const;
    float Length(Vec2 size) const { return upright_ ? size.y : size.x; }
    float Breadth(Vec2 size) const { return upright_ ? size.x : size.y; }
    Vec2 Sized(float length, float breadth) const { return upright_ ? Vec2{breadth, length} : Vec2{length, breadth}; }
    float TotalLength(const std::vector<Slot>& slots) const;
    Vec2 ContentSize(float width) const final;
    void ArrangeChildren(Vec2 room) final;

    bool upright_;
};

class Row final : public Line {
public:
    Row() : Line(false) {}
};

class Column final : public Line {
public:
    Column() : Line(true) {}
};

}  // namespace engine
