#include "games/tilematch/coins/CurrencyHelper.h"

namespace tilematch {

std::string FormatAmount(int value) {
    if (value < 1000) return std::to_string(value);
    constexpr const char* kDigits[]{"", "K", "M", "B"};
    int unit = 1, power = 0;
    for (; value / unit >= 1000; unit *= 1000) ++power;
    std::string text = std::to_string(value / unit);
    std::string decimals = std::to_string(1000 + value % unit / (unit / 1000)).substr(1, 3 - text.size());
    while (decimals.ends_with('0')) decimals.pop_back();
    if (!decimals.empty()) text += '.' + decimals;
    return text + kDigits[power];
}

}  // namespace tilematch
