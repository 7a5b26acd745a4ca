#include "games/coding/program/CodePiece.h"

#include <algorithm>
#include <charconv>

namespace Tinkerpaw {
namespace {

const CodeItemData* FindItem(std::string_view name) {
    const auto& all = AllCodeItems();
    const auto found = std::ranges::find(all, name, &CodeItemData::name);
    return found == all.end() ? nullptr : &*found;
}

/// The whole text as a number that isn't negative.
std::optional<int> Number(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 0) return {};
    return number;
}

}  // namespace

std::optional<CodePiece> CodePiece::Find(std::string_view name) {
    if (const auto* item = FindItem(name)) return CodePiece{.myItem = item};
    const auto space = name.find(' ');
    if (space == name.npos) return {};
    const std::string_view first = name.substr(0, space), second = name.substr(space + 1);
    if (const auto times = Number(first); times && second == "times")
        return CodePiece{.myItem = FindItem("times"), .intValueTimes = *times};
    const auto number = Number(second);
    if (number && first == "laser") return CodePiece{.myItem = FindItem(first), .intValueArray = *number};
    if (number && first == "forward") return CodePiece{.myItem = FindItem(first), .intValueNum = *number};
    return {};
}

std::string CodePiece::Name() const {
    std::string name;
    if (intValueTimes) name = intValueTimes == -1 ? " " : std::to_string(intValueTimes) + " ";
    name += myItem->myItemName;
    if (intValueNum != -1) name += std::to_string(intValueNum);
    if (intValueArray != -1) name += "[" + std::to_string(intValueArray) + "].";
    return name;
}

int CodePiece::ShownNumber() const {
    if (intValueArray != -1) return intValueArray + 1;
    return intValueNum != -1 ? intValueNum : std::max(intValueTimes, 0);
}

bool CodePiece::IsIndentation() const { return myItem->myItemName == "    "; }

std::string ProgramText(const std::vector<CodeLine>& lines) {
    std::string text;
    for (const CodeLine& line : lines) {
        for (const CodePiece& piece : line) text += "_" + piece.Name();
        text += "\n";
    }
    return text;
}

}  // namespace Tinkerpaw
