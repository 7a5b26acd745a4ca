#include "games/pipes_oneline/oneline/levels/LevelText.h"

#include <charconv>
#include <cstdlib>
#include <set>

#include "engine/data/Text.h"

namespace OneLine {
namespace {

constexpr int kLargestSide = 20;

std::optional<int> ReadNumber(std::string_view field) {
    const std::string trimmed = engine::Trim(field);
    field = trimmed;
    if (field.starts_with('+')) field.remove_prefix(1);
    int number = 0;
    const auto [end, error] = std::from_chars(field.data(), field.data() + field.size(), number);
    if (error != std::errc() || end != field.data() + field.size()) return std::nullopt;
    return number;
}

bool IsWhole(const Level& level) {
    const auto isSide = [](int side) { return side >= 1 && side <= kLargestSide; };
    if (!isSide(level.width) || !isSide(level.height) || level.path.empty()) return false;
    std::set<int> seen;
    for (std::size_t i = 0; i < level.path.size(); ++i) {
        const int cell = level.path[i];
        if (cell < 0 || cell >= level.width * level.height || !seen.insert(cell).second) return false;
        if (i > 0 && !level.AreNeighbours(level.path[i - 1], cell)) return false;
    }
    return true;
}

}  // namespace

bool Level::AreNeighbours(int a, int b) const {
    return std::abs(a % width - b % width) + std::abs(a / width - b / width) == 1;
}

std::optional<Level> ReadLevel(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string& field : engine::Split(text, ',')) {
        const auto number = ReadNumber(field);
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    if (numbers.size() < 3) return std::nullopt;
    Level level{numbers[0], numbers[1], {numbers.begin() + 2, numbers.end()}};
    if (!IsWhole(level)) return std::nullopt;
    return level;
}

std::string WriteLevel(const Level& level) {
    std::string text = std::to_string(level.width) + "," + std::to_string(level.height);
    for (const int cell : level.path) text += "," + std::to_string(cell);
    return text;
}

}  // namespace OneLine
