#include "shell/courses/extras/CoursesBackgroundController.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"

namespace shell {
using namespace engine;

void CoursesBackgroundController::SetBackgrounds(int numberOfImages, const std::string& backgroundSprite) {
    constexpr float kAboveEdge = 30;
    ClearList();
    const Vec2 size = GetExample().GetTransform().Size();
    const float height = kAboveEdge - menuCanvas->GetTransform().Size().y / 2;
    const BuildScope building(GetWorld());
    for (int i = 0; i <= numberOfImages; ++i) {
        Object& tile = GetObject().Add("background_" + std::to_string(i));
        const float step = i == numberOfImages ? -0.5f : float(i) + 0.5f;
        tile.GetTransform().SetSize(size).SetPosition({size.x * step, height});
        tile.Add<Picture>().SetSprite(backgroundSprite).touchable = false;
        tiles_.push_back(tile);
    }
    GetExample().GetObject().SetActive(false);
}

void CoursesBackgroundController::ClearList() {
    for (const auto& tile : tiles_)
        if (tile) tile->Destroy();
    tiles_.clear();
}

}  // namespace shell
