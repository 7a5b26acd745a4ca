#pragma once

#include <filesystem>

#include "tools/tables/GameData.h"

namespace tools {

struct Curriculum;
class Texts;

/// Reads the tables of the folder content/rewards and puts all that they and the curriculum promise into rows.
GameData BuildGameData(const std::filesystem::path& folder, const Curriculum& curriculum, const Texts& texts);

}  // namespace tools
