#pragma once

#include <string>

namespace hub {

/// The picture that stands for a puzzle.
inline std::string IconOf(const std::string& game) {
    if (game == "Pipes") return "world/pipes";
    return game == "OneLine" ? "world/one-line" : "world/tiles";
}

}  // namespace hub
