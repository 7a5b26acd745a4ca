#pragma once

#include <filesystem>
#include <iosfwd>
#include <vector>

#include "tools/sounds/Recipe.h"

namespace tools {

/// Reads the recipes of a set of sounds; content/README.md tells what can stand in one. A mistake throws ContentError.
std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);
std::vector<Recipe> ReadRecipes(std::istream& text, const std::filesystem::path& file);

}  // namespace tools
