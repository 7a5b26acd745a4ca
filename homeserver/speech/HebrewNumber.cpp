#include "homeserver/speech/HebrewNumber.h"

#include <algorithm>

namespace homeserver {
namespace {

constexpr const char* kOnes[]{"Efes",  "achat", "shtAyim", "shalosh", "Arba", "chamesh",
                              "shesh", "shEva", "shmOne",  "tEsha",   "Eser"};
constexpr const char* kTeens[]{"achat esre", "shteym esre", "shlosh esre", "arba esre", "chamesh esre",
                               "shesh esre", "shva esre",   "shmone esre", "tsha esre"};
constexpr const char* kTens[]{"esrim", "shloshim", "arbaim", "chamishim", "shishim", "shivim", "shmonim", "tishim"};

/// Before the last word of a number comes "and".
std::string Join(const std::string& most, int rest, std::string (*words)(int)) {
    if (rest == 0) return most;
    const bool isLast = rest <= 20 || (rest < 100 && rest % 10 == 0);
    return most + (isLast ? " ve" : " ") + words(rest);
}

std::string Words(int number) {
    if (number <= 10) return kOnes[number];
    if (number < 20) return kTeens[number - 11];
    if (number < 100) return Join(kTens[number / 10 - 2], number % 10, Words);
    if (number < 200) return Join("mEa", number % 100, Words);
    if (number < 300) return Join("matAyim", number % 100, Words);
    if (number < 1000) return Join(Words(number / 100) + " meot", number % 100, Words);
    if (number < 2000) return Join("Elef", number % 1000, Words);
    if (number < 3000) return Join("alpAyim", number % 1000, Words);
    return Join(Words(number / 1000) + " Elef", number % 1000, Words);
}

std::string DigitByDigit(const std::string& digits) {
    std::string words;
    for (const char digit : digits) words += std::string(words.empty() ? "" : " ") + kOnes[digit - '0'];
    return words;
}

}  // namespace

std::string SoundsOfNumber(const std::string& number) {
    const std::size_t point = std::min(number.find('.'), number.size());
    const std::string whole = number.substr(0, point);
    const std::string words = whole.size() <= 6 ? Words(std::stoi(whole)) : DigitByDigit(whole);
    return point == number.size() ? words : words + " nekuda " + DigitByDigit(number.substr(point + 1));
}

}  // namespace homeserver
