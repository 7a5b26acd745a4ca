#include "games/coding/program/CodeItemCraftingData.h"

#include <algorithm>

#include "games/coding/program/CodeItemData.h"

namespace Tinkerpaw {
namespace {

using Names = std::vector<std::string_view>;

constexpr std::string_view kUnknownWord = "Coding.Error.DoNotFit";

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

/// Whether one of these pieces has the word, as it is or without its numbers and signs.
bool Has(const Names& pieces, std::string_view word) {
    return !word.empty() && std::ranges::any_of(AllCodeItems(), [&](const CodeItemData& item) {
        return std::ranges::count(pieces, item.name) && (item.myItemName == word || CleanWord(item.myItemName) == word);
    });
}

Names All(std::initializer_list<Names> groups) {
    Names all;
    for (const Names& group : groups) all.insert(all.end(), group.begin(), group.end());
    return all;
}

/// These may follow; everything else is told why not.
std::vector<CodeErrorHandlingCase> Only(const Names& followers, std::string_view error) {
    CodeErrorHandlingCase others{.error = error};
    for (const CodeItemData& item : AllCodeItems()) others.myDataCondition.push_back(item.name);
    return {{.myDataCondition = followers, .isPassable = true}, others};
}

std::vector<CodeItemCraftingData> MakeCategories() {
    const Names moves{"up", "down", "left", "right", "that way"};
    const Names steps{"forward", "backward", "side left", "side right"};
    const Names turns{"turn right"}, angles{"angle +", "angle -"};
    const Names helpers{"turtle", "bin", "each"};

    return {
        {.name = "move", .myDataTypes = moves},
        {.name = "step", .myDataTypes = steps},
        {.name = "turn", .myDataTypes = turns},
        {.name = "angle", .myDataTypes = angles},
        {.name = "times", .myDataTypes = {"times", "t times"}},
        {.name = "while",
         .myDataTypes = {"while"},
         .afterPassable = true,
         .mustHaveAfter = true,
         .Cases = Only(All({moves, steps, helpers}), "Coding.Error.WhileWhere"),
         .errorHandlingMustHaveAfter = "Coding.Error.WhileWhere"},
        {.name = "for", .myDataTypes = {"for helpers", "for lasers"}},
        {.name = "dumpster",
         .myDataTypes = helpers,
         .afterPassable = true,
         .mustHaveAfter = true,
         .Cases = Only(All({moves, steps, turns, angles}), "Coding.Error.HelperWhat"),
         .errorHandlingMustHaveAfter = "Coding.Error.HelperWhat"},
        {.name = "laser",
         .myDataTypes = {"laser", "each laser"},
         .afterPassable = true,
         .mustHaveAfter = true,
         .Cases = Only({"off", "on"}, "Coding.Error.LaserOnOrOff"),
         .errorHandlingMustHaveAfter = "Coding.Error.LaserOnOrOff"},
        {.name = "direction", .myDataTypes = {"direction up", "direction down", "direction left", "direction right"}},
        {.name = "t",
         .myDataTypes = {"t =", "t +", "t -"},
         .afterPassable = true,
         .mustHaveAfter = true,
         .errorHandlingMustHaveAfter = "Coding.Error.WhichNumber"},
        {.name = "d",
         .myDataTypes = {"d =", "d +", "d -"},
         .afterPassable = true,
         .mustHaveAfter = true,
         .errorHandlingMustHaveAfter = "Coding.Error.WhichNumber"},
        {.name = "value", .myDataTypes = {"on", "off", "1", "2", "3"}, .mustHaveBefore = true},
    };
}

}  // namespace

std::string CleanWord(std::string_view word) {
    const auto isLetter = [&](std::size_t i) { return i < word.size() && IsLetter(word[i]); };
    std::string clean;
    for (std::size_t i = 0; i < word.size(); ++i)
        if (isLetter(i) || (i > 0 && isLetter(i - 1) && isLetter(i + 1))) clean += word[i];
    return clean;
}

std::string_view CodeItemCraftingData::WhyNotAfter(std::string_view word) const {
    if (!afterPassable) return word.empty() ? "" : errorHandlingBase;
    for (const CodeErrorHandlingCase& each : Cases)
        if (Has(each.myDataCondition, word)) return each.isPassable ? "" : each.error;
    return kUnknownWord;
}

const std::vector<CodeItemCraftingData>& AllCategories() {
    static const std::vector<CodeItemCraftingData> all = MakeCategories();
    return all;
}

const CodeItemCraftingData* CategoryOf(std::string_view word) {
    for (const std::string& form : {CleanWord(word), std::string(word)})
        for (const CodeItemCraftingData& category : AllCategories())
            if (Has(category.myDataTypes, form)) return &category;
    return nullptr;
}

}  // namespace Tinkerpaw
