#include "foundation/screens/GameSwapTheme.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/show/Picture.h"

namespace foundation {
namespace {

void Show(const engine::Ref<engine::Object>& image, const std::string& picture) {
    if (image && !picture.empty()) image->Get<engine::Picture>()->SetSprite(picture);
}

}  // namespace

bool GameSwapTheme::ContainsGame(const std::string& gameName) const {
    return std::ranges::find(themes, gameName, &SwapAnimGameTheme::gameName) != themes.end();
}

const SwapAnimGameTheme& GameSwapTheme::GetGameTheme(const std::string& gameName) const {
    const auto found = std::ranges::find(themes, gameName, &SwapAnimGameTheme::gameName);
    return found == themes.end() ? themes.front() : *found;
}

void SwapToGame::Init(const SwapAnimGameTheme& theme) {
    Show(midImageLeft, theme.doorSpriteLeft);
    Show(midImageRight, theme.doorSpriteRight);
    Show(midLogoLeft, theme.doorLogoLeft);
    Show(midLogoRight, theme.doorLogoRight);
    for (const auto& image : topImages) Show(image, theme.aboveDoor);
    for (const auto& image : bottomImages) Show(image, theme.belowDoor);
}

}  // namespace foundation
