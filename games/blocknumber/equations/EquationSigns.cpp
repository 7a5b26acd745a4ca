#include "games/blocknumber/equations/EquationSigns.h"

#include <algorithm>
#include <cmath>

namespace blocknumber {
namespace {

bool IsConditionCorrect(BlockType sign, float result, float number) {
    constexpr float kTolerance = 1e-6f;  // thirds don't add up exactly
    const bool isEqual = std::abs(number - result) <= kTolerance * std::max(std::abs(result), std::abs(number));
    switch (sign) {
        case BlockType::Equals:
            return isEqual;
        case BlockType::GreaterThan:
            return result > number && !isEqual;
        case BlockType::LessThan:
            return result < number && !isEqual;
        default:
            return false;
    }
}

bool IsShutDoor(const Block& block) { return IsDoor(block.type) && block.number && !block.isGone; }

}  // namespace

std::optional<SolvedEquation> FindSolvedEquation(const LevelGridManager& grid, Block& sign) {
    for (const Cell direction : kStraight) {
        Block* door = grid.Find(sign.cell + direction, IsShutDoor);
        if (!door) continue;
        const auto equation = EquationGroup::Read(grid, sign.cell, -direction);
        const auto result = equation.GetEquationResult();
        if (!result || !IsConditionCorrect(sign.type, *result, door->number->Value())) return {};
        return SolvedEquation{equation.CleanEquation(), &sign, door};
    }
    return {};
}

Block* FindDoorThatStaysShut(const LevelGridManager& grid, const Block& sign, const Block& placed) {
    for (const Cell direction : kStraight) {
        Block* door = grid.Find(sign.cell + direction, IsShutDoor);
        if (!door) continue;
        const auto equation = EquationGroup::Read(grid, sign.cell, -direction);
        const std::vector<Block*>& blocks = equation.CleanEquation();
        if (std::ranges::find(blocks, &placed) == blocks.end()) return nullptr;
        const bool goesOn =
            grid.Find(blocks.back()->cell - direction, [](auto& next) { return IsOperator(next.type); });
        const auto result = equation.GetEquationResult();
        return goesOn || (result && IsConditionCorrect(sign.type, *result, door->number->Value())) ? nullptr : door;
    }
    return nullptr;
}

std::optional<OpenedPresent> FindOpenedPresent(const LevelGridManager& grid, const Block& present, Cell player) {
    constexpr std::size_t kSmallestSum = 3;
    for (const Cell free : {kRight, kLeft, kUp, kDown}) {
        const Cell cell = present.cell + free;
        if (cell == player || !grid.IsGridPositionEmpty(cell)) continue;
        const auto equation = EquationGroup::Read(grid, present.cell, -free);
        const auto result = equation.GetEquationResult();
        if (result && equation.CleanEquation().size() >= kSmallestSum)
            return OpenedPresent{equation.CleanEquation(), cell, *result};
    }
    return {};
}

}  // namespace blocknumber
