#include "engine/app/SceneContent.h"

#include <algorithm>

#include "engine/draw/Pictures.h"
#include "engine/sound/Sounds.h"

namespace engine {

SceneContent::SceneContent(Pictures& pictures, Sounds& sounds, const SceneRecipe& recipe)
    : pictures_(pictures), sounds_(sounds), atlases_(recipe.pictures), sets_(recipe.sounds) {
    for (const std::string& atlas : atlases_) pictures_.Keep(atlas);
    for (const std::string& set : sets_) sounds_.Preload(set);
}

SceneContent::~SceneContent() {
    for (const std::string& atlas : atlases_) pictures_.Release(atlas);
    for (const std::string& set : sets_) sounds_.Release(set);
}

float SceneContent::Loaded() {
    const std::size_t all = atlases_.size() + sets_.size();
    if (all == 0) return 1;
    const auto loaded =
        std::ranges::count_if(atlases_, [this](const std::string& atlas) { return pictures_.Preload(atlas); }) +
        std::ranges::count_if(sets_, [this](const std::string& set) { return sounds_.IsLoaded(set); });
    return float(loaded) / float(all);
}

}  // namespace engine
