#pragma once

#include <vector>

#include "engine/solid/PlacedPiece.h"
#include "games/grid3d/level/GridStepDataTypeInfo.h"

namespace grid3d {

/// How a thing is seen when nothing has happened to it yet.
std::vector<engine::PlacedPiece> LookOf(GSDT_Obj type);

/// For the turn of a piece that is to look there; it was built looking south, to the child.
float DegreesTo(GSDT_ObjDir direction);
/// Where a thing looks on this cell, in degrees: by its own name, or by that of its floor.
float DegreesOf(GSDT_Obj type, const GridStepDataTypeInfo& cell);

}  // namespace grid3d
