#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Of Latin letters; all others stay as they are, whatever the machine's language.

inline std::string LowerCase(std::string text) {
    for (char& letter : text)
        if ('A' <= letter && letter <= 'Z') letter = char(letter - 'A' + 'a');
    return text;
}
inline std::string UpperCase(std::string text) {
    for (char& letter : text)
        if ('a' <= letter && letter <= 'z') letter = char(letter - 'a' + 'A');
    return text;
}

/// Without the blanks, tabs and line ends around it.
inline std::string Trim(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(kBlanks);
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(kBlanks) - first + 1));
}

/// One piece more than there are separators: "a,,b" has an empty one, and so has "".
inline std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    for (;;) {
        const std::size_t end = text.find(separator);
        pieces.emplace_back(text.substr(0, end));
        if (end == text.npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

/// Two small hexadecimal digits for each byte.
inline std::string ToHex(std::string_view bytes) {
    constexpr char kDigits[] = "0123456789abcdef";
    std::string hex;
    for (const char byte : bytes) {
        hex += kDigits[(byte >> 4) & 15];
        hex += kDigits[byte & 15];
    }
    return hex;
}

}  // namespace engine
