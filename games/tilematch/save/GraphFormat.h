#pragma once

#include <cstdint>

/// What the save file needs of the binary object-graph format MS-NRBF.
namespace tilematch::graph {

enum class Record : std::uint8_t {
    Header = 0,
    ClassWithId = 1,  // with the members of a class that has come before
    SystemClass = 4,
    Class = 5,
    String = 6,
    Array = 7,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    Nulls256 = 13,
    Nulls = 14,
    ObjectArray = 16,
};
enum class Type : std::uint8_t {
    Primitive,
    String,
    Object,
    SystemClass,
    Class,
    ObjectArray,
    StringArray,
    PrimitiveArray
};
enum class Primitive : std::uint8_t { Boolean = 1, Int32 = 8, Single = 11, DateTime = 13 };

inline constexpr std::int32_t kLibrary = 2'000'000'000;
inline constexpr char kSaveClass[] = "Quillmont.DailyGames.TileMatch.GlobalSave";
inline constexpr char kContainerClass[] = "Quillmont.DailyGames.TileMatch.SavedDataContainer";

}  // namespace tilematch::graph
