#pragma once

#include <optional>

#include "games/grid3d/level/Cell.h"

namespace grid3d {

class ObjInfo;

/// All before Liquid is ice.
enum class MeltState { Solid, SolidHalf, Liquid, Gas };

/// What one can see and hear happening.
enum class MeltEffect { None, Melts, Boils, Condenses, Freezes };

/// Ice on the board. Warmth melts it within seconds and then boils the water away; cold brings it back. On the floor a
/// cube never grows again: what it leaves is a puddle, frozen or not. In a hole the water freezes to a block.
class Meltable final {
public:
    /// The ice lives longer than this.
    Meltable(ObjInfo& object, Cell cell) : object_(&object), cell_(cell) {}

    /// Warms or cools it until the next update. Of several temperatures the highest counts.
    void MeltTick(int degrees);
    void Update(float seconds);

    ObjInfo& Object() const { return *object_; }
    MeltState State() const;
    bool IsIce() const { return State() < MeltState::Liquid; }

    /// Where it is; water stays where the ice was.
    Cell GetCell() const { return cell_; }
    void SetCell(Cell cell) { cell_ = cell; }

    float Melted() const { return melted_; }  // from 0, ice, to 1, water
    float Vapour() const { return vapour_; }  // from 0, water, to 1, steam
    bool IsPuddle() const { return isPuddle_; }
    MeltEffect Effect() const { return effect_; }

private:
    MeltEffect Warm(int degrees, float seconds);
    MeltEffect Cool(float seconds);

    ObjInfo* object_;
    Cell cell_;
    std::optional<int> temperature_;
    bool isInHole_ = false;
    bool isPuddle_ = false;
    float melted_ = 0, vapour_ = 0;
    MeltEffect effect_ = MeltEffect::None;
};

}  // namespace grid3d
