#pragma once

#include "tools/tables/GameData.h"

namespace tools {

struct Curriculum;
class TableRow;

/// Reads the rest of a line such as "lessons 5 and course Math 4" and returns the values that the child's stats must
/// reach.
GameData::Conditions ReadDeeds(TableRow& row, const Curriculum& curriculum);

}  // namespace tools
