#pragma once

#include <string>

#include "engine/core/Object.h"

namespace shell {

/// How a cover looks: two banks of cloud that close over the screen, and a sign on a medal in the middle.
struct CoverLook {
    engine::Color cloud;
    std::string sign;  // a picture, such as "covers/star"
};

/// A cover for the ScreenSwapper.
engine::Template Cover(const CoverLook& look);
/// The one for games, which takes its signs from the game's theme.
engine::Template GameCover();

}  // namespace shell
