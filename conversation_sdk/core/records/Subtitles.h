#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace kivo {

/// When each character of a piece of the reply is spoken, in three lists of equal length.
struct Subtitles {
    std::vector<std::string> chars;  ///< one character each, as UTF-8
    std::vector<std::int32_t> charStartTimesMs;
    std::vector<std::int32_t> charDurationsMs;
};

}  // namespace kivo
