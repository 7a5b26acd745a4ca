#pragma once

#include "engine/core/Scene.h"

namespace engine {

class Pictures;
class Sounds;

/// Keeps the pictures and sounds of a recipe in memory.
class SceneContent final : public HeldContent {
public:
    SceneContent(Pictures& pictures, Sounds& sounds, const SceneRecipe& recipe);
    ~SceneContent() override;
    SceneContent(const SceneContent&) = delete;
    SceneContent& operator=(const SceneContent&) = delete;

    float Loaded() override;

private:
    Pictures& pictures_;
    Sounds& sounds_;
    const std::vector<std::string> atlases_, sets_;
    bool hasBegun_ = false;
};

}  // namespace engine
