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

constexpr std::string_view kObjectTypes[]{"Background",  "Decoration0", "Decoration1", "Decoration2", "Decoration3",
                                          "Decoration4", "Decoration5", "Decoration6", "Decoration7", "Decoration8",
                                          "Decoration9", "GroundTile0", "GroundTile1", "GroundTile2", "GroundTile3",
                                          "GroundTile4", "GroundTile5", "GroundTile6", "GroundTile7", "GroundTile8",
                                          "GroundTile9", "Flag"};
static_assert(std::size(kObjectTypes) == std::size_t(ObjectType::Flag) + 1);

template <class Type, std::size_t N>
std::optional<Type> Find(const std::string_view (&names)[N], std::string_view name) {
    const auto found = std::ranges::find(names, name);
    return found == std::end(names) ? std::nullopt : std::optional(Type(found - names));
}

}  // namespace

std::optional<BlockType> BlockTypeOf(std::string_view name) { return Find<BlockType>(kBlockTypes, name); }
std::optional<ObjectType> ObjectTypeOf(std::string_view name) { return Find<ObjectType>(kObjectTypes, name); }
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
