#include "games/blocknumber/levels/BlockType.h"

#include <algorithm>
#include <iterator>

namespace blocknumber {
namespace {

constexpr std::string_view kBlockTypes[]{"Plus",
                                         "Subtract",
                                         "Multiply",
                                         "Divide",
                                         "Equals",
                                         "GreaterThan",
                                         "LessThan",
                                         "Stone",
                                         "Spike",
                                         "Wall",
                                         "Player",
                                         "WhiteNumber",
                                         "BlueNumber",
                                         "RedNumber",
                                         "YellowNumber",
                                         "Door",
                                         "Flag",
                                         "Creator",
                                         "InvisibleWall",
                                         "WhiteFraction",
                                         "BlueFraction",
                                         "RedFraction",
                                         "WhiteFullFraction",
                                         "BlueFullFraction",
                                         "RedFullFraction",
                                         "FractionDoor",
                                         "FullFractionDoor",
                                         "Assist"};
static_assert(std::size(kBlockTypes) == std::size_t(BlockType::Assist) + 1);

}  // namespace

std::optional<BlockType> BlockTypeOf(std::string_view name) {
    const auto found = std::ranges::find(kBlockTypes, name);
    return found == std::end(kBlockTypes) ? std::nullopt : std::optional(BlockType(found - kBlockTypes));
}

std::string_view NameOf(BlockType type) { return kBlockTypes[std::size_t(type)]; }

bool IsOperator(BlockType type) { return type <= BlockType::Divide; }

bool IsEquationSign(BlockType type) {
    using enum BlockType;
    return type == Equals || type == GreaterThan || type == LessThan || type == Creator;
}

bool IsDoor(BlockType type) {
    using enum BlockType;
    return type == Door || type == FractionDoor || type == FullFractionDoor;
}

bool IsBlocking(BlockType type) { return type == BlockType::Wall || type == BlockType::InvisibleWall; }

bool IsLiftable(BlockType type) {
    using enum BlockType;
    return !IsBlocking(type) && !IsDoor(type) && type != Spike && type != Player && type != Flag && type != Assist;
}

bool IsFullFraction(BlockType type) {
    using enum BlockType;
    return (type >= WhiteFullFraction && type <= RedFullFraction) || type == FullFractionDoor;
}

}  // namespace blocknumber
