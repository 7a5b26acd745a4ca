#pragma once

#include <filesystem>

namespace tools {

class GameData;
class Texts;

/// Reads dailies.table and gives each of its days a game and a task.
void AddDailies(const std::filesystem::path& file, const Texts& texts, GameData& data);

}  // namespace tools
